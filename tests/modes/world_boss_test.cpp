#include "engine/interface/build.h"
#include "engine/interface/controls.h"
#include "main_mode.h"
#include "modes/worldboss/world_boss_manager.h"
#include "modes/worldboss/world_boss_prizes.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "startup/scenes/game_modes.h"

namespace {

struct WorldBoss : MainModeTest {
    static WorldBossParty MakeParty(std::string_view configuration, std::vector<std::string> roles = {}) {
        WorldBossParty party;
        party.ConfigurePlatforms(configuration, GetWorldBoss().places);
        for (const std::string& role : roles) {
            party.roster.push_back(*std::ranges::find_if(Player().charactersList, [&](const auto& hero) {
                return hero->GetModel()->roleCharacter->ID == role;
            }));
        }
        return party;
    }

    static std::string Describe(const WorldBossParty& party) {
        std::string text;
        for (const auto& slot : party.slots) {
            const auto& hero = slot.CharacterReference;
            text += slot.place->ID + ":" + (hero ? hero->GetModel()->roleCharacter->ID : "-") + " ";
        }
        return text;
    }

    // Creates a boss with a life of 100 and an attack of 10. Each defeat multiplies both by `factor`.
    static WorldBossEnemy& LetLoose(double factor) {
        WorldBossSO settings;
        settings.worldBossEnemy = GetWorldBoss().worldBossEnemy;
        settings.lifeMultiplierBase = Big(100);
        settings.atkMultiplierBase = Big(10);
        settings.infiniteLifeFactor = settings.infiniteAtkFactor = Big(factor);
        auto& boss = Create("Giant", nullptr).Add<WorldBossEnemy>();
        boss.SetEnemyWorldBoss(settings);
        boss.isInvincible = false;
        return boss;
    }
};

TEST_F(WorldBoss, TheConfigurationSwitchesPlatformsOn) {
    const std::pair<const char*, const char*> cases[] = {
        {"P2~heavy~|P1~scout~more|*P3~medic~|*", "P1:- P2:- "},
        {"P1~scout~|", ""},
        {"P1~wizard~|P9~heavy~|P2|P3~medic~|P4~heavy~*", "P3:- "},
        {"", ""},
    };
    for (const auto& [text, slots] : cases) EXPECT_EQ(Describe(MakeParty(text)), slots) << text;
    EXPECT_EQ(MakeParty(GetRemoteValue("WorldBoss_PlatformConfiguration").text).slots.size(), 5u);
}

TEST_F(WorldBoss, AutofillServesTheRolesFirst) {
    WorldBossParty party = MakeParty("P1~assault~|P2~heavy~|*", {"heavy", "scout", "assault"});
    EXPECT_TRUE(party.SetCharacterOnPlatformSlot(party.roster[1]));
    EXPECT_FALSE(party.SetCharacterOnPlatformSlot(party.roster[1]));
    EXPECT_EQ(Describe(party), "P1:scout P2:- ");
    party.AutofillParty();
    EXPECT_EQ(Describe(party), "P1:assault P2:heavy ");

    WorldBossParty few = MakeParty("P1~medic~|P2~heavy~|P3~medic~|*", {"heavy", "scout"});
    few.AutofillParty();
    EXPECT_EQ(Describe(few), "P1:scout P2:heavy P3:- ");
}

TEST_F(WorldBoss, HisLifeComesBackLarger) {
    struct Case {
        std::vector<double> hits;
        int refills;
        double life, damage, attack;
    };
    const Case cases[] = {{{99}, 0, 1, 99, 10},
                          {{100}, 0, 0, 100, 10},
                          {{100, 5}, 1, 195, 105, 20},
                          {{150}, 1, 150, 150, 20},
                          {{60, 290}, 2, 350, 350, 40}};
    for (const Case& it : cases) {
        WorldBossEnemy& boss = LetLoose(2);
        for (const double hit : it.hits) boss.TakeDamage(Big(hit), false);
        SCOPED_TRACE(it.hits.back());
        EXPECT_EQ(boss.timesDefeated, it.refills);
        EXPECT_NEAR(boss.healthInstance.CurrentValue.ToDouble(), it.life, 0.01);
        EXPECT_NEAR(boss.totalDamageTaken.ToDouble(), it.damage, 0.01);
        EXPECT_NEAR(boss.atkInstance.RealValue.ToDouble(), it.attack, 0.01);
    }
}

TEST_F(WorldBoss, AnEnormousHitComesToAnEndEvenIfTheBossDoesNotGrow) {
    WorldBossEnemy& boss = LetLoose(1);
    boss.TakeDamage(Big(1e15), false);
    EXPECT_EQ(boss.timesDefeated, 1000);
}

TEST_F(WorldBoss, HisLevelAndTheStandOfHisRoleMakeAHeroStronger) {
    const auto attackOn = [](std::string_view stand, int level = 1) {
        WorldBossParty party = MakeParty(stand, {"heavy"});
        party.roster.front()->levelAttributeInstance->currentLevel = level;
        party.AutofillParty();
        auto& platform = Create("Platform", nullptr).Add<WorldBossCharacterPlatform>(party.slots.front());
        platform.Refresh();
        const double attack = platform.member->atkInstance.RealValue.ToDouble();
        const auto& totals = *Singleton<OwnedEffectsManager>::get();
        EXPECT_EQ(platform.member->healthInstance.RealValue.ToDouble(),
                  totals.CalculateTotalLifeOwnedAndEquippedEffect().ToDouble());
        platform.GetObject().SetActive(false);  // its slot is destroyed at the end of this function
        return attack;
    };
    EXPECT_NEAR(attackOn("P1~heavy~|*") / attackOn("P1~medic~|*"), 1.2, 0.001);
    EXPECT_NEAR(attackOn("P1~heavy~|*", 11) / attackOn("P1~heavy~|*"), 1.5 / 1.05, 0.001);
}

TEST_F(WorldBoss, AnAirStrikeHitsOnceForEachFullCharge) {
    WorldBossEnemy& boss = LetLoose(2);
    auto& strike = Create("Air strike", nullptr).Add<WorldBossAirAttack>();
    strike.SliderAirAttackRefill();
    for (const auto& [seconds, life] : {std::pair(9.0, 100), {1.5, 100}, {3.0, 70}, {3.0, 70}}) {
        PlayOn(seconds);
        EXPECT_NEAR(boss.healthInstance.CurrentValue.ToDouble(), life, 0.01);
        strike.ExecuteSkill(boss, Big(30));
    }
}

TEST_F(WorldBoss, AFightNeedsAHeroAndATicketAndTakesOne) {
    auto& manager = Create("World boss manager", nullptr).Add<WorldBossManager>();
    PlayOn(0.1);
    GetWallet().ClearResources();
    manager.party.AutofillParty();
    manager.StartFight();
    EXPECT_EQ(manager.GetStage(), WorldBossManager::Stage::Choosing);
    AddResource({kinds::worldBossTickets, 2});
    manager.party.UnequipCharacter(manager.party.roster.front());
    manager.StartFight();
    EXPECT_EQ(manager.GetStage(), WorldBossManager::Stage::Choosing);
    EXPECT_EQ(WorldBossManager::CountTickets(), 2);
    manager.party.AutofillParty();
    manager.StartFight();
    EXPECT_EQ(manager.GetStage(), WorldBossManager::Stage::Fighting);
    EXPECT_EQ(WorldBossManager::CountTickets(), 1);
}

TEST_F(WorldBoss, TheCrossCannotLeaveAFightThatWasJustPaid) {
    Create("Modes", nullptr).Add<GlobalGameModeManager>();
    BuildWorldBoss();
    PlayOn(0.1);
    AddResource({kinds::worldBossTickets, 1});
    auto& manager = *Singleton<WorldBossManager>::get();
    manager.party.AutofillParty();
    Button& cross = *FindControl("Party/Close")->Get<Button>();
    manager.StartFight();
    cross.OnClick.Raise();  // pressed by another finger at the same moment
    EXPECT_FALSE(IsChangingGameMode());
}

TEST_F(WorldBoss, OnlyOwnedHeroesComeAndTheAirStrikeIsAsStrongAsAllOfThem) {
    Player().charactersList[1]->IsUnlocked = true;
    AddResource({kinds::worldBossTickets, 1});
    auto& manager = Create("World boss manager", nullptr).Add<WorldBossManager>();
    PlayOn(0.1);
    EXPECT_EQ(manager.party.roster.size(), 2u);
    manager.party.AutofillParty();
    manager.StartFight();
    manager.StopAllRoutines();  // so that nobody opens fire
    double attack = 0;
    for (const auto* hero : FindAll<WorldBossCharacter>()) attack += hero->atkInstance.RealValue.ToDouble();

    manager.boss = LetLoose(2);
    manager.boss->healthInstance.CurrentValue = Big(3 * attack);
    manager.airAttack->SliderAirAttackRefill();
    PlayOn(10.5);
    manager.CallAirAttack();
    PlayOn(3);
    EXPECT_NEAR(manager.boss->healthInstance.CurrentValue.ToDouble() / attack, 2, 0.001);
}

TEST(WorldBossRules, LevelsAndTrophies) {
    for (const auto& [level, factor] : {std::pair(1, 1.05), {2, 1.05}, {3, 1.1}, {11, 1.5}, {300, 11.0}})
        EXPECT_DOUBLE_EQ(WorldBossCharacter::GetLevelFactor(level), factor) << level;
    for (const auto& [refills, trophies] : {std::pair(0, 1), {3, 1}, {4, 2}, {8, 3}})
        EXPECT_EQ(WorldBossManager::CountTrophies(refills), trophies) << refills;
}

TEST_F(WorldBoss, GoldIsGivenInHoursAndNonsenseIsNoPrize) {
    const auto gold = [](const char* hours) {
        return ReadWorldBossPrize("gold", hours)->amountIdleNumber.ToDouble();
    };
    EXPECT_GT(gold("0.5"), 100);
    EXPECT_NEAR(gold("6") / 12, gold("0.5"), 1) << "both amounts are rounded to whole numbers";
    EXPECT_EQ(ReadWorldBossPrize("ore", "250").value_or(ResourceAmount()).ToString(), "250");
    EXPECT_EQ(ReadWorldBossPrize("gems", "40")->amountInteger, 40);
    for (const auto& [resource, amount] :
         {std::pair("gems", "-3"), {"gems", "many"}, {"gold", "nan"}, {"mud", "1"}})
        EXPECT_FALSE(ReadWorldBossPrize(resource, amount)) << resource << " " << amount;
}

TEST_F(WorldBoss, AFoldedPhoneStillShowsEveryHero) {
    for (const auto& hero : Player().charactersList) hero->IsUnlocked = true;
    SetScreenSize({1766, 2120});
    LoadSceneAlone("WorldBoss");
    PlayOn(1);
    SetScreenSize({1080, 1920});
    PlayOn(0.1f);
    for (const auto& hero : Player().charactersList) {
        const Object* card = FindControl("Party/" + hero->GetModel()->ID);
        EXPECT_LE(card->Get<Box>()->GetScreenArea().End().x, 1080) << hero->GetModel()->ID;
    }
}

}  // namespace
