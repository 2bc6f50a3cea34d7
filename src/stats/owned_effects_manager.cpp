/*
 * Works out the player's totals for each statistic from gear, cards, characters, perks, research,
 * blessings, VIP level and the zombie collection. The helpers at the top each add up one source
 * for one statistic, and the methods combine these sums. Some totals start from a base value and
 * let the sources multiply each other, while others just add them. No total is stored here: each
 * call goes through the player's records again, so the result follows their present state, at the
 * cost of several loops per call.
 */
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

// While there is no player, returns one who owns nothing.
const PlayerGameplayDataInstance& Player() {
    // Static because the function returns a reference, which must stay valid after the call. It
    // lets the sums below run over empty lists instead of checking for a player each time.
    static const PlayerGameplayDataInstance nobody;
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? *player : nobody;
}

// Raises a total by one source's percentage. As each source raises the total of all previous ones, they
// multiply each other.
IdleNumber RaiseBy(IdleNumber total, IdleNumber percentage) { return percentage * (total / hundred) + total; }

// --- Blessings ---

const BlessingInstance* FindBlessing(const BlessingSO* model) {
    // Null means there is no such blessing, and both functions below then leave the total as it
    // is.
    return model ? Shared<BlessingsInstanceListSO>().Find(model) : nullptr;
}
// A blessing's value is a fraction, not a percentage like the other sources: 0.5 turns 200 into
// 300. This doesn't look at isActive, which suits the VIP blessings; the others go through
// BlessWhileActive.
IdleNumber Bless(IdleNumber total, const BlessingInstance* blessing) {
    return blessing ? total + total * Big(blessing->currentBlessingValue) : total;
}
IdleNumber BlessWhileActive(IdleNumber total, const BlessingInstance* blessing) {
    return blessing && blessing->isActive ? Bless(total, blessing) : total;
}

// --- What each source adds, in percent ---

enum class Equipped { Counts, Ignored };

// Adds the owned effect of each unlocked piece of the given types, and on request the equipped
// effect on top. Two pieces with owned effects 5 and 8, the second equipped with 20, give 33 with
// Counts and 13 with Ignored.
IdleNumber SumGear(std::initializer_list<const GearTypeSO*> types, Equipped equipped) {
    IdleNumber sum;
    for (const auto& gear : Player().gearPlayerConfiguration.instances) {
        const GearTypeSO* type = gear->GearType();
        if (!type || gear->IsLocked() || std::ranges::find(types, type) == types.end()) continue;
        sum = sum + gear->GetOwnedEffectAmount();
        if (equipped == Equipped::Counts && gear->isEquiped) sum = sum + gear->GetEquippedEffectAmount();
    }
    return sum;
}

// Serves both skills and companions. Each unlocked card adds its owned effect, whether it is
// equipped or not.
template <class Card>
IdleNumber SumCards(const std::vector<std::shared_ptr<Card>>& cards) {
    IdleNumber sum;
    for (const auto& card : cards) {
        if (!card->IsLocked()) sum = sum + card->GetOwnedEffectAmount();
    }
    return sum;
}

// All also takes in characters that are not unlocked, as far as their level and promotions reach a
// bonus. Only the attack total asks for Unlocked.
enum class Characters { All, Unlocked };
enum class Promotions { Applied, ByLevel };  // those the player has made, or all that the level allows
enum class Veterans { Count, Ignored };

// An effect counts once per veteran level, so 3 percent at level 4 adds 12. It doesn't check
// whether the character is unlocked; that is left to the caller.
IdleNumber SumVeterans(const PlayerInstance& character, const StatisticSO* statistic) {
    IdleNumber sum;
    for (const OwnedEffectVeteranInstance& veteran : character.OwnedEffectVeteranInstancesList) {
        const OwnedEffectCharacter& effect = *veteran.OwnedEffectCharacterReference;
        if (veteran.OwnedEffectVeteranLevel < 1 || effect.statisticModel != statistic) continue;
        sum = sum + effect.percentageToMultiplier * Big(veteran.OwnedEffectVeteranLevel);
    }
    return sum;
}

// Adds up to three kinds of bonus per character: those for levels, those for promotions and those
// of veterans. A bonus counts from the very level it requires.
IdleNumber SumCharacters(const StatisticSO* statistic, Characters which, Promotions promotions,
                         Veterans veterans) {
    IdleNumber sum;
    for (const auto& character : Player().charactersList) {
        if (which == Characters::Unlocked && !character->IsUnlocked) continue;
        const CharacterUnitSO& model = *character->GetModel();
        const LevelAttributeInstance& level = *character->levelAttributeInstance;
        for (const OwnedEffectCharacter& effect : model.ownedCharacterEffects) {
            if (effect.statisticModel == statistic && effect.levelToUnlock <= level.currentLevel) {
                sum = sum + effect.percentageToMultiplier;
            }
        }
        // A promotion's number is its place in the list, so the counter must go up for entries of
        // other statistics too. That is why isReached is worked out before the statistic is
        // compared. With two promotions applied, entries 0 and 1 count, whatever they raise.
        // ByLevel doesn't use the counter.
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

// Endless perks have a second step, for the levels after the first. Some totals count them without it, like
// all other perks, some with it, and health recovery with the two steps swapped.
enum class EndlessPerks { AsOthers, OwnSteps, StepsChangedOver };

// Expects a level of at least 1. With a first step of 10, a second of 2 and level 4, AsOthers
// gives 10 * 4 = 40 and StepsChangedOver gives 2 + 10 * 3 = 32. Perks that are not endless use
// GetBonus whichever way is asked for.
IdleNumber GetPerkBonus(const PerkSO& perk, int level, EndlessPerks way) {
    if (!perk.isinfinite || way == EndlessPerks::OwnSteps) return perk.GetBonus(level);
    const PerkStatistic& steps = perk.perkStatistic;
    if (way == EndlessPerks::AsOthers) return steps.percentageToMultiplierPerLevel * Big(level);
    return steps.percentageToMultiplierPerLevelInfinite +
           steps.percentageToMultiplierPerLevel * Big(level - 1);
}

IdleNumber SumPerks(const StatisticSO* statistic, EndlessPerks way) {
    IdleNumber sum;
    for (const auto& perk : Player().perkInstances) {
        // Perks at level 0 have to be left out here, as StepsChangedOver would multiply by level -
        // 1 and take a step away.
        if (perk->levelPerk < 1 || perk->GetModel()->perkStatistic.statisticModel != statistic) continue;
        sum = sum + GetPerkBonus(*perk->GetModel(), perk->levelPerk, way);
    }
    return sum;
}

// There is no check of the level here, so GetBonus alone decides what an item adds.
IdleNumber SumResearch(const StatisticSO* statistic) {
    IdleNumber sum;
    for (const auto& research : Player().researchInstances) {
        if (research->GetModel()->statisticModel == statistic) sum = sum + research->GetBonus();
    }
    return sum;
}

// Zero if the player has no record of the statistic. Used as a base, that makes the whole product
// zero, since the sources only multiply it; used as a percentage, it changes nothing.
IdleNumber CurrentValue(const StatisticSO* statistic) {
    const StatisticInstance* record = Player().GetStatistic(statistic);
    return record ? record->CurrentValue : IdleNumber();
}

}  // namespace

// Each level of a matching zombie adds its amount again: level 3 at 2 per level gives 6. While
// collectionCounts is false the sum is zero, so the collection drops out of all totals that use
// it.
IdleNumber OwnedEffectsManager::SumCollection(const StatisticSO* statistic) const {
    IdleNumber sum;
    if (!collectionCounts) return sum;
    for (const auto& zombie : Player().ZombieCollectionInstanceList) {
        if (zombie->Model->StatisticToRise != statistic) continue;
        sum = sum + Big(zombie->Level) * zombie->Model->RiseAmountPerLevel;
    }
    return sum;
}

// --- Totals whose sources multiply each other ---

IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedAndEquippedEffect(bool getBlessing) const {
    const StatSourcesSO& sources = Sources();
    const StatisticSO* attack = sources.attackStatistic;
    const IdleNumber base = CurrentValue(attack);
    // Weapons and tags go into one sum, so they add to each other and only then multiply with the
    // other sources.
    const IdleNumber gear = SumGear({sources.gearWeapon, sources.gearTags}, Equipped::Counts);

    // With a base of 200 and gear of 50 this gives 300. Skills of 10 then make it 330, where
    // adding both percentages first would give 320.
    IdleNumber total = base * gear / hundred + base;
    total = RaiseBy(total, SumCards(Player().skillPlayerConfiguration.instances));
    total = RaiseBy(total, SumCards(Player().companionPlayerConfiguration.instances));
    total = RaiseBy(total, SumCharacters(attack, Characters::Unlocked, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(attack, EndlessPerks::OwnSteps));
    total = RaiseBy(total, SumResearch(attack));
    // getBlessing only decides about this blessing. The VIP one below counts either way and needs
    // no active state.
    if (getBlessing) total = BlessWhileActive(total, FindBlessing(sources.atkBlessing));
    total = Bless(total, FindBlessing(sources.vipAtkBlessing));
    // This statistic's own value serves as a percentage, so 30 raises the attack by 30%.
    total = RaiseBy(total, CurrentValue(sources.advancedAttackStatistic));
    total = RaiseBy(total, GetPopulationOwnedATK());
    return RaiseBy(total, SumCollection(attack));
}

// Unlike attack, this counts the bonuses of characters that are not unlocked as well.
IdleNumber OwnedEffectsManager::CalculateTotalLifeOwnedAndEquippedEffect() const {
    const StatisticSO* life = Sources().lifeStatistic;

    IdleNumber total = CurrentValue(life);
    total = RaiseBy(total, SumGear({Sources().gearArmor}, Equipped::Counts));
    total = RaiseBy(total, SumCharacters(life, Characters::All, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(life, EndlessPerks::OwnSteps));
    total = RaiseBy(total, SumResearch(life));
    total = Bless(total, FindBlessing(Sources().vipHpBlessing));
    return RaiseBy(total, SumCollection(life));
}

// Health recovery has its own base value, but is raised by the same sources as health, except for veteran
// effects.
IdleNumber OwnedEffectsManager::CalculateTotalLifeRecoveryOwnedAndEquippedEffect() const {
    const StatisticSO* life = Sources().lifeStatistic;

    IdleNumber total = CurrentValue(Sources().lifeRecoveryStatistic);
    total = RaiseBy(total, SumGear({Sources().gearArmor}, Equipped::Counts));
    total = RaiseBy(total, SumCharacters(life, Characters::All, Promotions::Applied, Veterans::Ignored));
    total = RaiseBy(total, SumPerks(life, EndlessPerks::StepsChangedOver));
    total = RaiseBy(total, SumResearch(life));
    total = RaiseBy(total, SumCollection(life));
    // The blessing comes after the collection here and before it in the health total. As both
    // multiply, the order makes no difference beyond rounding.
    return Bless(total, FindBlessing(Sources().vipHpBlessing));
}

// Gear, research and blessings have no part in this total. A base of 150 with 20 from characters
// and 10 from perks goes to 180 and then 198.
IdleNumber OwnedEffectsManager::CalculateTotalCriticalDamageOwnedAndEquippedEffect() const {
    const StatisticSO* damage = Sources().criticalDamageStatistic;

    IdleNumber total = CurrentValue(damage);
    total = RaiseBy(total, SumCharacters(damage, Characters::All, Promotions::Applied, Veterans::Count));
    total = RaiseBy(total, SumPerks(damage, EndlessPerks::AsOthers));
    return RaiseBy(total, SumCollection(damage));
}

// The base is the caller's amount of gold, not a statistic of the player, so zero gold stays zero.
// Promotion bonuses count as soon as the character's level allows them, even if the promotion has
// not been made.
IdleNumber OwnedEffectsManager::CalculateTotalGoldEarningOwnedAndEquippedEffect(IdleNumber baseGold) const {
    const StatisticSO* gold = Sources().goldEarningStatistic;

    IdleNumber total = BlessWhileActive(baseGold, FindBlessing(Sources().goldBlessing));
    total = RaiseBy(total, SumCharacters(gold, Characters::All, Promotions::ByLevel, Veterans::Count));
    total = RaiseBy(total, SumPerks(gold, EndlessPerks::AsOthers));
    return RaiseBy(total, SumCollection(gold));
}

// --- Plain sums ---

IdleNumber OwnedEffectsManager::CalculateTotalSkillDamageOwnedAndEquippedEffect() const {
    const StatisticSO* damage = Sources().skillDamageStatistic;
    const IdleNumber characters =
        SumCharacters(damage, Characters::All, Promotions::ByLevel, Veterans::Count);
    const IdleNumber perks = SumPerks(damage, EndlessPerks::AsOthers);
    // The sources are added and the result is a fraction: 30, 20 and 10 give 0.6. It holds only
    // the extra damage, without the 1 for the damage itself.
    return (characters + perks + SumCollection(damage)) / hundred;
}

// Stays in percent, unlike the skill damage above; GetTotalAttackAmount turns it into a fraction
// itself.
IdleNumber OwnedEffectsManager::CalculateCompanionExtraDamageOwnedEffect() const {
    const StatisticSO* attack = Sources().companionAttackStatistic;
    return SumCollection(attack) +
           SumCharacters(attack, Characters::All, Promotions::ByLevel, Veterans::Count);
}

IdleNumber OwnedEffectsManager::CalculateTotalEnemyBossDamage() const {
    const StatisticSO* damage = Sources().enemyBossDamageStatistic;
    return SumCollection(damage) +
           SumCharacters(damage, Characters::All, Promotions::ByLevel, Veterans::Count);
}

IdleNumber OwnedEffectsManager::CalculateTotalEnemyNormalDamage() const {
    // Without this the sum for the empty player would be zero instead of 100.
    if (!GetPlayerData()) return hundred;
    const StatisticSO* damage = Sources().enemyNormalDamageStatistic;
    IdleNumber sum = CurrentValue(damage);
    // Of a character's bonuses only the veteran effects count here, and they are added to the
    // statistic's value instead of multiplying it.
    for (const auto& character : Player().charactersList) sum = sum + SumVeterans(*character, damage);
    return sum;
}

IdleNumber OwnedEffectsManager::CalculateEvasionOwnedEffect() const {
    return SumPerks(Sources().evasionStatistic, EndlessPerks::AsOthers);
}
IdleNumber OwnedEffectsManager::CalculateExperienceOwnedEffect() const {
    return SumPerks(Sources().expStatistic, EndlessPerks::AsOthers);
}
// The percentage from perks alone. CalculateAttackSpeed applies it to the base speed.
IdleNumber OwnedEffectsManager::CalculateASPDOwnedEffect() const {
    return SumPerks(Sources().ASPDStatistic, EndlessPerks::AsOthers);
}
IdleNumber OwnedEffectsManager::CalculateCompanionASPDOwnedEffect() const {
    return SumPerks(Sources().companionASPDStatistic, EndlessPerks::AsOthers);
}
IdleNumber OwnedEffectsManager::CalculateAdditionalOreObtainOwnedEffect() const {
    return SumResearch(Sources().oreObtainAmountStatistic);
}
IdleNumber OwnedEffectsManager::CalculatePickaxeRechargeReductionOwnedEffect() const {
    return SumResearch(Sources().pickaxeChargeSpeedStatistic);
}
IdleNumber OwnedEffectsManager::CalculateResearchTimeReductionOwnedEffect() const {
    return SumResearch(Sources().researchSpeedStatistic);
}

// Only what owning the weapons adds. The attack total also counts the effect of the equipped ones.
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectWeaponGears() const {
    return SumGear({Sources().gearWeapon}, Equipped::Ignored);
}
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectTagsGears() const {
    return SumGear({Sources().gearTags}, Equipped::Ignored);
}
// Covers armour only, without its equipped effect and without the other sources that raise health.
IdleNumber OwnedEffectsManager::CalculateTotalLifeOwnedEffect() const {
    return SumGear({Sources().gearArmor}, Equipped::Ignored);
}
// The same sum that the attack total uses for skills, so a change to SumCards shows up in both.
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectSkills() const {
    return SumCards(Player().skillPlayerConfiguration.instances);
}
IdleNumber OwnedEffectsManager::CalculateTotalAttackOwnedEffectCompanions() const {
    return SumCards(Player().companionPlayerConfiguration.instances);
}

// A speed of 2 with 25 percent from perks gives 2.5.
IdleNumber OwnedEffectsManager::CalculateAttackSpeed() const {
    const IdleNumber speed = CurrentValue(Sources().ASPDStatistic);
    return speed + speed * (CalculateASPDOwnedEffect() / hundred);
}

// --- Limits ---

int OwnedEffectsManager::CalculatePickaxeLimitOwnedEffect() const {
    int limit = basePickaxes;
    for (const auto& research : Player().researchInstances) {
        if (research->GetModel()->statisticModel != Sources().pickaxeLimitStatistic) continue;
        // These bonuses are numbers of pickaxes, not percentages. Decimals are cut off for each
        // item before adding, so two bonuses of 2.5 add 4, not 5.
        limit += static_cast<int>(research->GetBonus().value);
    }
    return limit + GetVipLevel().extraMinePickaxes;
}

int OwnedEffectsManager::CalculateSpecialOpsEnergyLimitOwnedEffect() const {
    return baseSpecialOpsEnergy + GetVipLevel().extraSpecialOpsEnergy;
}

// Returns only the extra ads of the VIP level, whereas the two limits above include a base amount.
int OwnedEffectsManager::CalculateDungeonAdsLimitOwnedEffect() const { return GetVipLevel().extraDungeonAds; }
