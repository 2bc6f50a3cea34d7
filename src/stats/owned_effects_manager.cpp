#include "stats/owned_effects_manager.h"

#include "records/characters/characters.h"
#include "records/liveops/vip.h"
#include "records/modes/zombie_collection.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "records/visuals/skins.h"
#include "stats/population_owned_effect_calculator.h"
#include "stats/stat_sources.h"

namespace {

constexpr int basePickaxes = 60, baseSpecialOpsEnergy = 5;
constexpr IdleNumber hundred = {100, 0};

const StatSourcesSO& Sources() { return Shared<StatSourcesSO>(); }

// One source on top of all before it.
IdleNumber RaiseBy(IdleNumber total, IdleNumber percentage) { return percentage * (total / hundred) + total; }

// --- Blessings ---

const BlessingInstance* FindBlessing(const BlessingSO* model) {
    return model ? Shared<BlessingsInstanceListSO>().Find(model) : nullptr;
}
IdleNumber Bless(IdleNumber total, const BlessingInstance* blessing) {
    return blessing ? total + total * Big(blessing->currentBlessingValue) : total;
}
IdleNumber BlessWhileActive(IdleNumber total, const BlessingInstance* blessing) {
    return blessing && blessing->isActive ? Bless(total, blessing) : total;
}

// --- What each source adds, in percent ---

enum class Equipped { Counts, Ignored };

IdleNumber SumGear(const PlayerGameplayDataInstance& player, std::initializer_list<const GearTypeSO*> types,
                   Equipped equipped) {
    IdleNumber sum;
    for (const auto& gear : player.gearPlayerConfiguration.instances) {
        const GearTypeSO* type = gear->GearType();
        if (!type || gear->IsLocked() || std::ranges::find(types, type) == types.end()) continue;
        sum = sum + gear->GetOwnedEffectAmount();
        if (equipped == Equipped::Counts && gear->isEquiped) sum = sum + gear->GetEquippedEffectAmount();
    }
    return sum;
}

template <class Card>
IdleNumber SumCards(const std::vector<std::shared_ptr<Card>>& cards) {
    IdleNumber sum;
    for (const auto& card : cards) {
        if (!card->IsLocked()) sum = sum + card->GetOwnedEffectAmount();
    }
    return sum;
}

enum class Characters { All, Unlocked };
enum class Promotions { Applied, ByLevel };  // those that were made, or all that the level allows
enum class Veterans { Count, Ignored };

IdleNumber SumVeterans(const PlayerInstance& character, const StatisticSO* statistic) {
    IdleNumber sum;
    for (const OwnedEffectVeteranInstance& veteran : character.OwnedEffectVeteranInstancesList) {
        const OwnedEffectCharacter& effect = *veteran.OwnedEffectCharacterReference;
        if (veteran.OwnedEffectVeteranLevel < 1 || effect.statisticModel != statistic) continue;
        sum = sum + effect.percentageToMultiplier * Big(veteran.OwnedEffectVeteranLevel);
    }
    return sum;
}

IdleNumber SumCharacters(const PlayerGameplayDataInstance& player, const StatisticSO* statistic,
                         Characters which, Promotions promotions, Veterans veterans) {
    IdleNumber sum;
    for (const auto& character : player.charactersList) {
        if (which == Characters::Unlocked && !character->IsUnlocked) continue;
        const CharacterUnitSO& model = *character->GetModel();
        const LevelAttributeInstance& level = *character->levelAttributeInstance;
        for (const OwnedEffectCharacter& effect : model.ownedCharacterEffects) {
            if (effect.statisticModel == statistic && effect.levelToUnlock <= level.currentLevel) {
                sum = sum + effect.percentageToMultiplier;
            }
        }
        int promotion = 0;
        for (const OwnedEffectCharacter& effect : model.ownedCharacterEffectsPromotions) {
            const bool isReached = promotions == Promotions::Applied
                                       ? promotion++ < level.promotionsApplied
                                       : effect.levelToUnlock <= level.currentLevel;
            if (isReached && effect.statisticModel == statistic) sum = sum + effect.percentageToMultiplier;
        }
        if (veterans == Veterans::Count) sum = sum + SumVeterans(*character, statistic);
    }
    return sum;
}

// Endless perks count in three ways: like all others, with their own steps from the second level on, or with
// the two steps changed over, as health recovery has it.
enum class EndlessPerks { AsOthers, OwnSteps, StepsChangedOver };

IdleNumber SumPerks(const PlayerGameplayDataInstance& player, const StatisticSO* statistic,
                    EndlessPerks way) {
    IdleNumber sum;
    for (const auto& perk : player.perkInstances) {
        const PerkStatistic& effect = perk->GetModel()->perkStatistic;
        if (perk->levelPerk < 1 || effect.statisticModel != statistic) continue;
        IdleNumber first = effect.percentageToMultiplierPerLevel;
        IdleNumber further = effect.percentageToMultiplierPerLevelInfinite;
        if (!perk->GetModel()->isinfinite || way == EndlessPerks::AsOthers) {
            sum = sum + first * Big(perk->levelPerk);
            continue;
        }
        if (way == EndlessPerks::StepsChangedOver) std::swap(first, further);
        sum = sum + (first + further * Big(perk->levelPerk - 1));
    }
    return sum;
}

IdleNumber SumResearch(const PlayerGameplayDataInstance& player, const StatisticSO* statistic) {
    IdleNumber sum;
    for (const auto& research : player.researchInstances) {
        if (research->GetModel()->statisticModel == statistic) sum = sum + research->GetBonus();
    }
    return sum;
}

IdleNumber CurrentValue(const PlayerGameplayDataInstance& player, const StatisticSO* statistic) {
    const StatisticInstance* record = player.GetStatistic(statistic);
    return record ? record->CurrentValue : IdleNumber();
}

}  // namespace

IdleNumber OwnedEffectsManager::SumCollection(const PlayerGameplayDataInstance& player,
                                              const StatisticSO* statistic) const {
    IdleNumber sum;
    if (!collectionCounts) return sum;
    for (const auto& zombie : player.ZombieCollectionInstanceList) {
        if (zombie->Model->StatisticToRise != statistic) continue;
        sum = sum + Big(zombie->Level) * zombie->Model->RiseAmountPerLevel;
    }
    return sum;
}

// --- Totals whose sources multiply each other ---

IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedAndEquippedEffect(bool getBlessing) const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatSourcesSO& sources = Sources();
    const StatisticSO* attack = sources.attackStatistic;
    const IdleNumber base = CurrentValue(*player, attack);
    const IdleNumber gear = SumGear(*player, {sources.gearWeapon, sources.gearTags}, Equipped::Counts);

    IdleNumber total = base * gear / hundred + base;
    total = RaiseBy(total, SumCards(player->skillPlayerConfiguration.instances));
    total = RaiseBy(total, SumCards(player->companionPlayerConfiguration.instances));
    total = RaiseBy(
        total, SumCharacters(*player, attack, Characters::Unlocked, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(*player, attack, EndlessPerks::OwnSteps));
    total = RaiseBy(total, SumResearch(*player, attack));
    if (getBlessing) total = BlessWhileActive(total, FindBlessing(sources.atkBlessing));
    total = Bless(total, FindBlessing(sources.vipAtkBlessing));
    total = RaiseBy(total, CurrentValue(*player, sources.advancedAttackStatistic));
    total = RaiseBy(total, GetPopulationOwnedATK());
    return RaiseBy(total, SumCollection(*player, attack));
}

IdleNumber OwnedEffectsManager::CalculateTotalLifeOwnedAndEquippedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* life = Sources().lifeStatistic;

    IdleNumber total = CurrentValue(*player, life);
    total = RaiseBy(total, SumGear(*player, {Sources().gearArmor}, Equipped::Counts));
    total =
        RaiseBy(total, SumCharacters(*player, life, Characters::All, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(*player, life, EndlessPerks::OwnSteps));
    total = RaiseBy(total, SumResearch(*player, life));
    total = Bless(total, FindBlessing(Sources().vipHpBlessing));
    return RaiseBy(total, SumCollection(*player, life));
}

// Grows with all that raises health; only its base is its own.
IdleNumber OwnedEffectsManager::CalculateTotalLifeRecoveryOwnedAndEquippedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* life = Sources().lifeStatistic;

    IdleNumber total = CurrentValue(*player, Sources().lifeRecoveryStatistic);
    total = RaiseBy(total, SumGear(*player, {Sources().gearArmor}, Equipped::Counts));
    total =
        RaiseBy(total, SumCharacters(*player, life, Characters::All, Promotions::Applied, Veterans::Ignored));
    total = RaiseBy(total, SumPerks(*player, life, EndlessPerks::StepsChangedOver));
    total = RaiseBy(total, SumResearch(*player, life));
    total = RaiseBy(total, SumCollection(*player, life));
    return Bless(total, FindBlessing(Sources().vipHpBlessing));
}

IdleNumber OwnedEffectsManager::CalculateTotalCriticalDamageOwnedAndEquippedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* damage = Sources().criticalDamageStatistic;

    IdleNumber total = CurrentValue(*player, damage);
    total =
        RaiseBy(total, SumCharacters(*player, damage, Characters::All, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(*player, damage, EndlessPerks::AsOthers));
    return RaiseBy(total, SumCollection(*player, damage));
}

IdleNumber OwnedEffectsManager::CalculateTotalGoldEarningOwnedAndEquippedEffect(IdleNumber baseGold) const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return baseGold;
    const StatisticSO* gold = Sources().goldEarningStatistic;

    IdleNumber total = BlessWhileActive(baseGold, FindBlessing(Sources().goldBlessing));
    total =
        RaiseBy(total, SumCharacters(*player, gold, Characters::All, Promotions::ByLevel, Veterans::Count));
    total = RaiseBy(total, SumPerks(*player, gold, EndlessPerks::AsOthers));
    return RaiseBy(total, SumCollection(*player, gold));
}

// --- Plain sums ---

IdleNumber OwnedEffectsManager::CalculateTotalSkillDamageOwnedAndEquippedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* damage = Sources().skillDamageStatistic;
    const IdleNumber characters =
        SumCharacters(*player, damage, Characters::All, Promotions::ByLevel, Veterans::Count);
    const IdleNumber perks = SumPerks(*player, damage, EndlessPerks::AsOthers);
    return (characters + perks + SumCollection(*player, damage)) / hundred;
}

IdleNumber OwnedEffectsManager::CalculateCompanionExtraDamageOwnedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* attack = Sources().companionAttackStatistic;
    return SumCollection(*player, attack) +
           SumCharacters(*player, attack, Characters::All, Promotions::ByLevel, Veterans::Count);
}

IdleNumber OwnedEffectsManager::CalculateTotalEnemyBossDamage() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const StatisticSO* damage = Sources().enemyBossDamageStatistic;
    return SumCollection(*player, damage) +
           SumCharacters(*player, damage, Characters::All, Promotions::ByLevel, Veterans::Count);
}

IdleNumber OwnedEffectsManager::CalculateTotalEnemyNormalDamage() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return hundred;
    const StatisticSO* damage = Sources().enemyNormalDamageStatistic;
    IdleNumber sum = CurrentValue(*player, damage);
    for (const auto& character : player->charactersList) sum = sum + SumVeterans(*character, damage);
    return sum;
}

namespace {

IdleNumber SumPerksOf(const StatisticSO* statistic) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? SumPerks(*player, statistic, EndlessPerks::AsOthers) : IdleNumber();
}
IdleNumber SumResearchOf(const StatisticSO* statistic) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? SumResearch(*player, statistic) : IdleNumber();
}
IdleNumber SumOwnedGear(const GearTypeSO* type) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? SumGear(*player, {type}, Equipped::Ignored) : IdleNumber();
}

}  // namespace

IdleNumber OwnedEffectsManager::CalculateEvasionOwnedEffect() const {
    return SumPerksOf(Sources().evasionStatistic);
}
IdleNumber OwnedEffectsManager::CalculateExperienceOwnedEffect() const {
    return SumPerksOf(Sources().expStatistic);
}
IdleNumber OwnedEffectsManager::CalculateASPDOwnedEffect() const {
    return SumPerksOf(Sources().ASPDStatistic);
}
IdleNumber OwnedEffectsManager::CalculateCompanionASPDOwnedEffect() const {
    return SumPerksOf(Sources().companionASPDStatistic);
}
IdleNumber OwnedEffectsManager::CalculateAdditionalOreObtainOwnedEffect() const {
    return SumResearchOf(Sources().oreObtainAmountStatistic);
}
IdleNumber OwnedEffectsManager::CalculatePickaxeRechargeReductionOwnedEffect() const {
    return SumResearchOf(Sources().pickaxeChargeSpeedStatistic);
}
IdleNumber OwnedEffectsManager::CalculateResearchTimeReductionOwnedEffect() const {
    return SumResearchOf(Sources().researchSpeedStatistic);
}

IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectWeaponGears() const {
    return SumOwnedGear(Sources().gearWeapon);
}
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectTagsGears() const {
    return SumOwnedGear(Sources().gearTags);
}
IdleNumber OwnedEffectsManager::CalculateTotalLifeOwnedEffect() const {
    return SumOwnedGear(Sources().gearArmor);
}
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectSkills() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? SumCards(player->skillPlayerConfiguration.instances) : IdleNumber();
}
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectCompanions() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? SumCards(player->companionPlayerConfiguration.instances) : IdleNumber();
}

IdleNumber OwnedEffectsManager::CalculateAttackSpeed() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    const IdleNumber speed = CurrentValue(*player, Sources().ASPDStatistic);
    return speed + speed * (CalculateASPDOwnedEffect() / hundred);
}

// --- Limits ---

int OwnedEffectsManager::CalculatePickaxeLimitOwnedEffect() const {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    int limit = basePickaxes;
    if (!player) return limit;
    for (const auto& research : player->researchInstances) {
        if (research->GetModel()->statisticModel != Sources().pickaxeLimitStatistic) continue;
        limit += static_cast<int>(research->GetBonus().value);
    }
    return limit + GetVipLevel().extraMinePickaxes;
}

int OwnedEffectsManager::CalculateSpecialOpsEnergyLimitOwnedEffect() const {
    return baseSpecialOpsEnergy + GetVipLevel().extraSpecialOpsEnergy;
}

int OwnedEffectsManager::CalculateDungeonAdsLimitOwnedEffect() const { return GetVipLevel().extraDungeonAds; }
