#include "stats/owned_effects_manager.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <set>

#include "engine/objects/scenes.h"
#include "records/characters/characters.h"
#include "records/liveops/vip.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "stats/companion_damage.h"
#include "stats/skill_damage.h"
#include "stats/total_power.h"
#include "the_player.h"

namespace {

// Most sources have a bonus that counts, and one that must not count.
constexpr const char* everySource = R"({
    "PlayerProfileSO": {"p": {"_playerDataSO": "d"}},
    "PlayerGameplayDataSO": {"d": {"statistics": ["attack", "advanced", "life", "recovery", "speed", "crit",
                                                  "crit_damage", "double", "triple", "normal"]}},
    "ResourceConfigurationSO": {
        "gold": {"resourceName": "Gold", "resourceIcon": "coin", "resourceType": "isIdleNumber"},
        "people": {"resourceName": "People", "resourceIcon": "people"}},
    "StatisticSO": {
        "attack": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 100, "costValue": 1, "pricePower": 1}},
        "advanced": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 10, "costValue": 1, "pricePower": 1}},
        "life": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 1000, "costValue": 1, "pricePower": 1}},
        "recovery": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 10, "costValue": 1, "pricePower": 1}},
        "speed": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 2, "costValue": 1, "pricePower": 1}},
        "crit": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 20, "costValue": 1, "pricePower": 1}},
        "crit_damage": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 150, "costValue": 1, "pricePower": 1}},
        "double": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 10, "costValue": 1, "pricePower": 1}},
        "triple": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 30, "costValue": 1, "pricePower": 1}},
        "normal": {"nameStatistic": "a", "currencyPurchase": "gold", "formula": {"baseValue": 100, "costValue": 1, "pricePower": 1}},
        "skills": {"nameStatistic": "a"}, "gold_gain": {"nameStatistic": "a"}, "pickaxes": {"nameStatistic": "a"},
        "boss": {"nameStatistic": "a"}, "companions": {"nameStatistic": "a"}, "companions_speed": {"nameStatistic": "a"},
        "evasion": {"nameStatistic": "a"}, "experience": {"nameStatistic": "a"}, "ore": {"nameStatistic": "a"},
        "recharge": {"nameStatistic": "a"}, "research_speed": {"nameStatistic": "a"}},
    "StatSourcesSO": {"s": {
        "attackStatistic": "attack", "advancedAttackStatistic": "advanced", "lifeStatistic": "life",
        "lifeRecoveryStatistic": "recovery", "criticalDamageStatistic": "crit_damage", "ASPDStatistic": "speed",
        "critChanceStatistic": "crit", "doubleShotStatistic": "double", "tripleShotStatistic": "triple",
        "enemyNormalDamageStatistic": "normal", "enemyBossDamageStatistic": "boss", "skillDamageStatistic": "skills",
        "companionAttackStatistic": "companions", "companionASPDStatistic": "companions_speed", "goldEarningStatistic": "gold_gain",
        "evasionStatistic": "evasion", "expStatistic": "experience", "oreObtainAmountStatistic": "ore",
        "pickaxeLimitStatistic": "pickaxes", "pickaxeChargeSpeedStatistic": "recharge", "researchSpeedStatistic": "research_speed",
        "gearWeapon": "weapon", "gearArmor": "armor", "gearTags": "tags", "popDataSO": "people_bonus",
        "atkBlessing": "rage", "vipAtkBlessing": "king_attack", "vipHpBlessing": "king_life", "goldBlessing": "greed"}},
    "GearTypeSO": {"weapon": {}, "armor": {}, "tags": {}},
    "GearSO": {
        "rifle": {"gearType": "weapon", "percentageOwnedStatsMultiplier": 20, "percentageEquippedStatsMultiplier": 30},
        "never_found": {"gearType": "weapon", "percentageOwnedStatsMultiplier": 500},
        "vest": {"gearType": "armor", "percentageOwnedStatsMultiplier": 40, "percentageEquippedStatsMultiplier": 20}},
    "SkillSO": {"bomb": {"attackPercentage": 200, "skillDuration": 2, "percentageOwnedStatsMultiplier": 10}},
    "SkillSlotSO": {"slot": {}},
    "CompanionSO": {"dog": {"attackBase": 50, "attackSpeed": 2, "percentageOwnedStatsMultiplier": 20}},
    "CompanionSlotSO": {"place": {}},
    "CharacterUnitSO": {
        "rook": {"defaultUnlocked": true,
            "ownedCharacterEffects": [
                {"statisticModel": "attack", "percentageToMultiplier": 10, "levelToUnlock": 1},
                {"statisticModel": "attack", "percentageToMultiplier": 99, "levelToUnlock": 2},
                {"statisticModel": "life", "percentageToMultiplier": 10, "levelToUnlock": 1}],
            "ownedCharacterEffectsPromotions": [
                {"statisticModel": "attack", "percentageToMultiplier": 4, "levelToUnlock": 50},
                {"statisticModel": "attack", "percentageToMultiplier": 99, "levelToUnlock": 1},
                {"statisticModel": "gold_gain", "percentageToMultiplier": 50, "levelToUnlock": 1},
                {"statisticModel": "life", "percentageToMultiplier": 99, "levelToUnlock": 1}],
            "veteranOwnedCharacterEffects": [
                {"statisticModel": "attack", "percentageToMultiplier": 2},
                {"statisticModel": "life", "percentageToMultiplier": 5}]},
        "locked": {"ownedCharacterEffects": [
            {"statisticModel": "attack", "percentageToMultiplier": 99, "levelToUnlock": 1},
            {"statisticModel": "life", "percentageToMultiplier": 15, "levelToUnlock": 1}]}},
    "PerkSO": {
        "finite": {"perkStatistic": {"statisticModel": "attack", "percentageToMultiplierPerLevel": 2}},
        "skilled": {"perkStatistic": {"statisticModel": "skills", "percentageToMultiplierPerLevel": 10}},
        "endless": {"isinfinite": true, "perkStatistic": {"statisticModel": "attack",
            "percentageToMultiplierPerLevel": 2, "percentageToMultiplierPerLevelInfinite": 1}},
        "endless_life": {"isinfinite": true, "perkStatistic": {"statisticModel": "life",
            "percentageToMultiplierPerLevel": 2, "percentageToMultiplierPerLevelInfinite": 1}}},
    "ResearchSO": {
        "guns": {"statisticModel": "attack", "researchStructInfo": [{"multiplierBonus": 25}, {"multiplierBonus": 50}]},
        "belts": {"statisticModel": "pickaxes", "researchStructInfo": [{"multiplierBonus": 2.9}]}},
    "BlessingSO": {"rage": {}, "king_attack": {}, "king_life": {}, "greed": {}},
    "PopulationBonusDataSO": {"people_bonus": {
        "populationResourceSO": "people", "popAmountData": [10, 50], "popBonusData": [5, 10]}},
    "ModularZombieSkinSO": {"shambler": {"StatisticToRise": "attack", "RiseAmountPerLevel": 5}},
    "VIPLevelSO": {"regular": {"extraMinePickaxes": 30, "extraSpecialOpsEnergy": 2, "extraDungeonAds": 1}}
})";

double Exact(IdleNumber number) { return number.value * std::pow(1000.0, number.exponent); }

struct TotalsTest : testing::Test {
    OwnedEffectsManager* totals = nullptr;
    PlayerGameplayDataInstance* player = nullptr;

    void SetUp() override {
        LoadContent({{"game.json", everySource}});
        player = BeginNewPlayer();
        Create("Totals", nullptr, [&](Object& object) { totals = &object.Add<OwnedEffectsManager>(); });
    }
    void TearDown() override { UnloadEverything(); }

    void Bless(const char* id, float value, bool isActive) {
        for (const auto& blessing : Shared<BlessingsInstanceListSO>().GetItems()) {
            if (blessing->GetModel()->ID != id) continue;
            blessing->currentBlessingValue = value;
            blessing->isActive = isActive;
        }
    }
    void FillEverySource() {
        const auto& gear = player->gearPlayerConfiguration.instances;
        gear[0]->Level->currentAmount = gear[2]->Level->currentAmount = 1;
        gear[0]->isEquiped = gear[2]->isEquiped = true;
        player->skillPlayerConfiguration.instances[0]->Level->currentAmount = 1;
        player->companionPlayerConfiguration.instances[0]->Level->currentAmount = 1;
        for (const auto& character : player->charactersList)
            character->levelAttributeInstance->currentLevel = 1;
        PlayerInstance& rook = *player->charactersList[0];
        rook.levelAttributeInstance->promotionsApplied = 1;
        rook.OwnedEffectVeteranInstancesList[0].OwnedEffectVeteranLevel = 3;
        rook.OwnedEffectVeteranInstancesList[1].OwnedEffectVeteranLevel = 1;
        for (const auto& perk : player->perkInstances) perk->levelPerk = 3;
        player->researchInstances[0]->levelResearch = 2;
        player->researchInstances[1]->levelResearch = 1;
        Bless("rage", 0.25f, true);
        Bless("king_attack", 0.1f, false);  // counts although it is not active
        Bless("king_life", 0.5f, false);
        Shared<ResourceInstanceListSO>().Find(FindAsset<ResourceConfigurationSO>("people"))->amountInteger =
            49;
        player->ZombieCollectionInstanceList[0]->Level = 4;
    }
};

TEST_F(TotalsTest, SourcesMultiplyEachOtherInTheirOrder) {
    FillEverySource();
    const struct {
        const char* source;
        double percentage;
    } attack[] = {
        {"rifle, owned and equipped", 20 + 30},
        {"skill", 10},
        {"companion", 20},
        {"character: level, first promotion, three veteran levels", 10 + 4 + 3 * 2},
        {"perks: 3 x 2, and 2 + 2 x 1", 6 + 4},
        {"second step of the research", 50},
        {"attack blessing", 25},
        {"video king", 10},
        {"advanced attack", 10},
        {"49 people", 5},
        {"collection", 4 * 5},
    };
    double total = 100, withoutBlessing = 100;
    for (const auto& [source, percentage] : attack) {
        total *= 1 + percentage / 100;
        if (std::string(source) != "attack blessing") withoutBlessing *= 1 + percentage / 100;
    }
    EXPECT_NEAR(total, 747.13, 0.01);
    EXPECT_NEAR(Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(true)), total, 0.001);
    EXPECT_NEAR(Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(false)), withoutBlessing, 0.001);

    EXPECT_NEAR(Exact(CalculateTotalPower(PowerFor::Player) / CalculateTotalPower(PowerFor::Leaderboard)),
                1.25, 0.001);
    Bless("rage", 0.25f, false);
    EXPECT_NEAR(Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(true)), withoutBlessing, 0.001);
    Bless("rage", 0.25f, true);

    totals->collectionCounts = false;
    EXPECT_NEAR(Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(true)), total / 1.2, 0.001);
}

TEST_F(TotalsTest, EachTotalRisesByWhatItsSourcesGiveAndByNothingElse) {
    player->charactersList.resize(1);
    PlayerInstance& rook = *player->charactersList[0];
    rook.GetModel()->ownedCharacterEffects = {{nullptr, Big(10), 1}};
    rook.GetModel()->ownedCharacterEffectsPromotions.clear();
    rook.OwnedEffectVeteranInstancesList[0].OwnedEffectVeteranLevel = 3;
    player->perkInstances[0]->levelPerk = 4;
    player->researchInstances[0]->levelResearch = 1;
    player->ZombieCollectionInstanceList[0]->Level = 6;

    enum Source { Hero, Veteran, Mastery, Research, Collection };
    const struct {
        StatisticSO*& statistic;  // raised by this source
        double percentage;
    } sources[] = {{rook.GetModel()->ownedCharacterEffects[0].statisticModel, 10},
                   {rook.GetModel()->veteranOwnedCharacterEffects[0].statisticModel, 3 * 2},
                   {player->perkInstances[0]->GetModel()->perkStatistic.statisticModel, 4 * 2},
                   {player->researchInstances[0]->GetModel()->statisticModel, 25},
                   {player->ZombieCollectionInstanceList[0]->Model->StatisticToRise, 6 * 5}};
    for (const auto& source : sources) source.statistic = nullptr;

    using Totals = OwnedEffectsManager;
    const struct {
        const char* statistic;
        std::function<IdleNumber(const Totals&)> calculate;
        std::set<Source> sources;
    } rows[] = {
        {"life",
         &Totals::CalculateTotalLifeOwnedAndEquippedEffect,
         {Hero, Veteran, Mastery, Research, Collection}},
        {"life",
         &Totals::CalculateTotalLifeRecoveryOwnedAndEquippedEffect,
         {Hero, Mastery, Research, Collection}},
        {"crit_damage",
         &Totals::CalculateTotalCriticalDamageOwnedAndEquippedEffect,
         {Hero, Veteran, Mastery, Collection}},
        {"gold_gain",
         [](const Totals& it) { return it.CalculateTotalGoldEarningOwnedAndEquippedEffect(Big(100)); },
         {Hero, Veteran, Mastery, Collection}},
        {"skills",
         [](const Totals& it) { return it.CalculateTotalSkillDamageOwnedAndEquippedEffect() * Big(100); },
         {Hero, Veteran, Mastery, Collection}},
        {"companions", &Totals::CalculateCompanionExtraDamageOwnedEffect, {Hero, Veteran, Collection}},
        {"boss", &Totals::CalculateTotalEnemyBossDamage, {Hero, Veteran, Collection}},
        {"normal", &Totals::CalculateTotalEnemyNormalDamage, {Veteran}},
        {"speed", &Totals::CalculateAttackSpeed, {Mastery}},
        {"companions_speed", &Totals::CalculateCompanionASPDOwnedEffect, {Mastery}},
        {"evasion", &Totals::CalculateEvasionOwnedEffect, {Mastery}},
        {"experience", &Totals::CalculateExperienceOwnedEffect, {Mastery}},
        {"ore", &Totals::CalculateAdditionalOreObtainOwnedEffect, {Research}},
        {"recharge", &Totals::CalculatePickaxeRechargeReductionOwnedEffect, {Research}},
        {"research_speed", &Totals::CalculateResearchTimeReductionOwnedEffect, {Research}},
    };
    for (const auto& row : rows) {
        const double before = Exact(row.calculate(*totals));
        for (const Source source : {Hero, Veteran, Mastery, Research, Collection}) {
            const auto& [statistic, percentage] = sources[source];
            statistic = FindAsset<StatisticSO>(row.statistic);
            const double more = row.sources.contains(source) ? percentage : 0;
            // A total without a base value is a sum of percentages.
            EXPECT_NEAR(Exact(row.calculate(*totals)), before > 0 ? before * (1 + more / 100) : more,
                        0.001 * before + 0.001)
                << row.statistic << ", source " << source;
            statistic = nullptr;
        }
    }
}

TEST_F(TotalsTest, HealthAndItsRecoveryCountTheirSourcesInWaysOfTheirOwn) {
    FillEverySource();
    // Locked characters count here. The factors are for the vest, the characters' bonuses and a veteran level
    // together, the endless perk, and the Ad King.
    EXPECT_NEAR(Exact(totals->CalculateTotalLifeOwnedAndEquippedEffect()), 1000 * 1.6 * 1.3 * 1.04 * 1.5,
                0.01);
    // Veteran effects do not count here, and the steps of the endless perk are swapped.
    EXPECT_NEAR(Exact(totals->CalculateTotalLifeRecoveryOwnedAndEquippedEffect()),
                10 * 1.6 * 1.25 * 1.05 * 1.5, 0.001);
    // For gold, a promotion counts once its level is reached.
    EXPECT_NEAR(Exact(totals->CalculateTotalGoldEarningOwnedAndEquippedEffect({10, 0})), 15, 0.001);
    Bless("greed", 0.5f, true);
    EXPECT_NEAR(Exact(totals->CalculateTotalGoldEarningOwnedAndEquippedEffect({10, 0})), 22.5, 0.001);
}

TEST_F(TotalsTest, EquippedSkillsAndCompanionsAddTheirDamageToThePower) {
    FillEverySource();
    EXPECT_NEAR(Exact(totals->CalculateTotalSkillDamageOwnedAndEquippedEffect()), 0.3, 0.0001);
    auto& skills = player->skillPlayerConfiguration;
    const double before = Exact(CalculateTotalPower(PowerFor::Player)),
                 damage = Exact(CalculateDPS(*skills.instances[0]));
    const double attack = Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(true));
    EXPECT_NEAR(Exact(GetTotalDamageAmount(*skills.instances[0])) / attack, 2 * 1.3, 0.001);
    ASSERT_GT(damage, 100);
    skills.FillSlot(*skills.slots[0], skills.instances[0]);
    const double withSkill = Exact(CalculateTotalPower(PowerFor::Player));
    EXPECT_NEAR(withSkill - before, damage * (0.8 + 0.2 * 1.5), 0.1);

    auto& companions = player->companionPlayerConfiguration;
    companions.FillSlot(*companions.slots[0], companions.instances[0]);
    EXPECT_NEAR(Exact(CalculateTotalPower(PowerFor::Player)) - withSkill,
                Exact(CalculateDPS(*companions.instances[0])) * (0.8 + 0.2 * 1.5), 0.1);
}

TEST_F(TotalsTest, ANewPlayerHasWhatHisStatisticsSay) {
    // Advanced attack and the hero add 10 % each.
    EXPECT_NEAR(Exact(totals->CalculateTotalAttackOwnedAndEquippedEffect(true)), 121, 0.001);
    EXPECT_EQ(totals->CalculateTotalEnemyNormalDamage().ToString(), "100");
    EXPECT_EQ(totals->CalculateTotalEnemyBossDamage().ToString(), "0");
    EXPECT_EQ(totals->CalculatePickaxeLimitOwnedEffect(), 60);
    EXPECT_EQ(totals->CalculateSpecialOpsEnergyLimitOwnedEffect(), 5);
    player->researchInstances[1]->levelResearch = 1;
    EXPECT_EQ(totals->CalculatePickaxeLimitOwnedEffect(), 62);
    player->VIPLevelInstance = FindAsset<VIPLevelSO>("regular")->GetNewInstance();
    EXPECT_EQ(totals->CalculatePickaxeLimitOwnedEffect(), 92);
    EXPECT_EQ(totals->CalculateSpecialOpsEnergyLimitOwnedEffect(), 7);
    EXPECT_EQ(totals->CalculateDungeonAdsLimitOwnedEffect(), 1);

    // Attack speed is 2. A fifth of the hits do 150 %, a tenth count twice, and three tenths one and a half
    // times.
    EXPECT_NEAR(Exact(CalculateTotalPower(PowerFor::Player)), 2 * 121 * (0.8 + 0.2 * 1.5) * 1.1 * 1.15, 0.01);
    player->GetStatistic(FindAsset<StatisticSO>("crit"))->CurrentValue = Big(22);
    EXPECT_EQ(CalculateShownPower().ToString(), "339") << "339.80 is rounded down";
}

}  // namespace
