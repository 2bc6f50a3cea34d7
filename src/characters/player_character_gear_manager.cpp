#include "characters/player_character_gear_manager.h"

#include <algorithm>
#include <cmath>

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "engine/objects/create_manager.h"
#include "platform/log.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/characters/level_ruling.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "stats/owned_effects_manager.h"
#include "widgets/lock_cover.h"
#include "widgets/unlock_information_display.h"

namespace {

// Conditions from other parts of the game that the hero's screen waits for.
class HeroGatesSO : public Asset {
public:
    UnlockeableSlotSO* mineUnlockable = nullptr;  // shards are offered only once the mine is open
    FunelUnitSO* expShardsFunnel = nullptr;       // the lesson that explains shards
    // This gear slot also opens early: when this mission comes up, or after this lesson. Both have the player
    // summon gear for the slot.
    GearSlotSO* earlySlot = nullptr;
    GameplayQuestSO* questSummon35Gears = nullptr;
    FunelUnitSO* summonGearFunnelUnit = nullptr;

    void Fields(FieldList& fields) override {
        fields("mineUnlockable", mineUnlockable);
        fields("expShardsFunnel", expShardsFunnel);
        fields("earlySlot", earlySlot);
        fields("questSummon35Gears", questSummon35Gears);
        fields("summonGearFunnelUnit", summonGearFunnelUnit);
    }
};
const AssetClasses<HeroGatesSO> heroGateClasses;

const LevelRulingSO& Ruling() { return Shared<LevelRulingSO>(); }
const HeroGatesSO& Gates() { return Shared<HeroGatesSO>(); }

bool IsMineOpen() { return FeatureLock{.slot = Gates().mineUnlockable}.IsReached(); }
bool KnowsShards() { return !Gates().expShardsFunnel || HasPassed(Gates().expShardsFunnel); }

}  // namespace

PlayerInstance& GetCurrentCharacter() { return *GetPlayerData()->currentPlayerCharacter; }

// --- Levels ---

namespace {

bool PayForLevel(LevelAttributeInstance& level) {
    const int target = std::max(level.targetAmount, 1);
    if (level.currentAmount < target) return false;
    level.currentAmount -= target;
    ++level.currentLevel;
    return true;
}

void CheckUnlockingOwnedEffect(const PlayerInstance& character) {
    for (const OwnedEffectCharacter& effect : character.GetModel()->ownedCharacterEffects) {
        if (effect.levelToUnlock != character.GetLevel()) continue;
        OnRecalculateTotalPower().Raise();
        OnOwnedEffectUnlocked().Raise(&effect, effect.percentageToMultiplier);
    }
}

// Neither of these two functions stops at a cap: the player gets every level that a shard pays for.
void GainNormalLevels(PlayerInstance& character) {
    LevelAttributeInstance& level = *character.levelAttributeInstance;
    while (PayForLevel(level)) {
        level.targetAmount += Ruling().expByLevelAugment;
        if (level.currentLevel == level.GetModel()->maxLevel)
            level.targetAmount = Ruling().startingExpPromotion;
        AddResource({kinds::masteryPoints, 1});
        CheckUnlockingOwnedEffect(character);
        OnLevelUpCharacter().Raise();
    }
}

void GainPromotedLevels(PlayerInstance& character) {
    LevelAttributeInstance& level = *character.levelAttributeInstance;
    const std::vector<int>& rises = Ruling().expByLevelAugmentPromos;
    const int rise = rises[std::min<std::size_t>(level.promotionsApplied, rises.size()) - 1];
    while (PayForLevel(level)) {
        level.targetAmount += rise;
        AddResource({kinds::promotionPoints, 1});
        CheckUnlockingOwnedEffect(character);
    }
    OnLevelUpCharacterPromo().Raise();
}

}  // namespace

int PlayerCharacterGearManager::CalculateShardExperience() {
    const auto* totals = Singleton<OwnedEffectsManager>::get();
    const auto bonus = static_cast<float>(totals ? totals->CalculateExperienceOwnedEffect().ToDouble() : 0);
    const auto shard = static_cast<float>(Ruling().expByShardUpgrade);
    return static_cast<int>(std::floor(bonus / 100 * shard + shard));
}

bool PlayerCharacterGearManager::UpgradeCharacter() {
    PlayerInstance& character = GetCurrentCharacter();
    LevelAttributeInstance& level = *character.levelAttributeInstance;
    const bool isNormalPhase = !level.IsMaxLevel();
    const ResourceAmount shard(kinds::shards, 1);
    if (character.IsAtLastLevel()) return false;
    if (!PlayerCanAfford(shard)) {
        if (IsMineOpen() && (!isNormalPhase || KnowsShards())) {
            GetWallet().OnResourceMissing.Raise(kinds::shards);
        } else {
            ShowNotice("Experience Shards are found in the mine!");
        }
        return false;
    }
    if (character.WaitsForPromotion()) return false;

    SubstractResources(shard);
    level.currentAmount += CalculateShardExperience();
    OnCharacterEnhanced().Raise();
    if (isNormalPhase) {
        GainNormalLevels(character);
    } else {
        GainPromotedLevels(character);
    }
    return true;
}

bool PlayerCharacterGearManager::IsShardVideoAvailable() {
    return IsResourceAdAvailable(kinds::shards) && IsMineOpen() && KnowsShards();
}

// --- Promotions ---

std::optional<PlayerCharacterGearManager::Promotion> PlayerCharacterGearManager::FindNextPromotion(
    const PlayerInstance& character) {
    const CharacterUnitSO& model = *character.GetModel();
    const int done = character.levelAttributeInstance->promotionsApplied;
    if (!character.WaitsForPromotion() || done < 0) return {};
    const OwnedEffectCharacter& effect = model.ownedCharacterEffectsPromotions[done];
    return Promotion{.gold = {kinds::gold, Ruling().goldCostByPromos[done]},
                     .manuals = {model.roleCharacter->promotionResource, Ruling().currencyCostByPromos[done]},
                     .nextCap = character.GetPromotionCap() + model.LevelAttributeSO->promotesLevelCap,
                     .effect = &effect,
                     .percentage = effect.percentageToMultiplier * Big(done + 1)};
}

bool PlayerCharacterGearManager::Promote(PlayerInstance& character) {
    const std::optional<Promotion> promotion = FindNextPromotion(character);
    if (!promotion || !PlayerCanAfford(promotion->gold) || !PlayerCanAfford(promotion->manuals)) return false;
    const bool isExactlyAtCap = character.GetLevel() == character.GetPromotionCap();
    SubstractResources(promotion->gold);
    SubstractResources(promotion->manuals);
    ++character.levelAttributeInstance->promotionsApplied;
    OnRecalculateTotalPower().Raise();
    ForceSaveAll();
    OnPromoteCharacter().Raise();
    if (isExactlyAtCap) OnOwnedEffectUnlocked().Raise(promotion->effect, promotion->percentage);
    return true;
}

// --- New heroes ---

void GetNewCharacter(const CharacterUnitSO* newCharacter) {
    for (const auto& character : GetPlayerData()->charactersList) {
        if (character->GetModel() != newCharacter) continue;
        character->IsUnlocked = true;
        return OnNewCharacterGetted().Raise();
    }
    LogError("A reward names a hero who does not exist");
}

// --- Gear slots ---

void PlayerCharacterGearManager::Start() { StartRoutine(WatchSlots()); }

Routine PlayerCharacterGearManager::WatchSlots() {
    for (;;) {
        UpdateUnlockableSlots();
        co_await Seconds(lockCheckSeconds);
    }
}

void PlayerCharacterGearManager::UpdateUnlockableSlots() {
    if (!GetPlayerData()) return;
    for (const auto& slot : GetPlayerData()->gearPlayerConfiguration.slots) {
        if (slot->IsUnlocked) continue;
        const GearSlotSO* model = slot->GetModel();
        slot->IsUnlocked =
            FeatureLock{.slot = model->unlockeableSlotSO}.IsReached() ||
            (model == Gates().earlySlot && IsLedTo(Gates().questSummon35Gears, Gates().summonGearFunnelUnit));
        if (slot->IsUnlocked) OnCardsChanged().Raise();
    }
}

void BuildHeroes() { CreateManager<PlayerCharacterGearManager>("Hero manager"); }

// --- Events ---

Event<>& OnCharacterEnhanced() {
    static Event<> event;
    return event;
}
Event<>& OnLevelUpCharacter() {
    static Event<> event;
    return event;
}
Event<>& OnLevelUpCharacterPromo() {
    static Event<> event;
    return event;
}
Event<>& OnPromoteCharacter() {
    static Event<> event;
    return event;
}
Event<>& OnNewCharacterGetted() {
    static Event<> event;
    return event;
}
Event<const OwnedEffectCharacter*, IdleNumber>& OnOwnedEffectUnlocked() {
    static Event<const OwnedEffectCharacter*, IdleNumber> event;
    return event;
}
