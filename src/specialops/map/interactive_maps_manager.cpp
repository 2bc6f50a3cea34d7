#include "specialops/map/interactive_maps_manager.h"

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "player/broken_tries.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/player/resource_kinds.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "specialops/level_analytics.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr int beginnersDiscount = 2;

const NamedAsset<GameModeSO> defenseMode("HordeDefenseMode"), survivalMode("HordeSurvivalMode");
const NamedAsset<UnlockeableSlotSO> specialOpsLock("tab_ops");

bool LeadsToCampaign(const InteractiveLevelSO& level) {
    return !IsLandingUnlocked() && !GetSpecialOpsMap()->FindLevel(&level)->isCompleted;
}

}  // namespace

void BuildSpecialOps() {
    Create("Special Ops managers", nullptr, [](Object& managers) {
        managers.Add<InteractiveMapsManager>();
        managers.Add<HordeDefenseZoneRewardsManager>();
    });
}

void InteractiveMapsManager::Start() {
    ReturnForBrokenTry(kinds::energy);
    StartRoutine(ReopenMap());
    StartRoutine(PayForTornWin());
}

// Pays a level's package if the game was killed or restarted before it was paid.
Routine InteractiveMapsManager::PayForTornWin() {
    co_await Frames(1);  // the amounts depend on whether the campaign is open, which is known by then
    const std::vector<ResourceAmount> payments = PayOwedPackage();
    if (!payments.empty()) ShowRewardsObtained({payments.begin(), payments.end()}, "Special Ops reward");
}

Routine InteractiveMapsManager::ReopenMap() {
    co_await Frames(1);  // lets the rest of the scene start first
    auto& data = Shared<HordeDefenseDataSO>();
    const bool isBack = data.LastPlayedInteractiveLevelModel && data.LastPlayedInteractiveZoneModel;
    data.LastPlayedInteractiveLevelModel = nullptr;
    data.LastPlayedInteractiveZoneModel = nullptr;
    if (!isBack || !UnlockingManager::CheckIfUnlock(specialOpsLock->UnlockingSpecification)) co_return;
    const InteractiveMapInstance& map = *GetSpecialOpsMap();
    OpenScreen("Special Ops", map.MapZonesInstances[map.GiveLastPlayeableZone()]->GetModel()->ID);
}

int InteractiveMapsManager::GetEnergyCost(const InteractiveZoneSO& zone, const InteractiveLevelSO& level) {
    const ResourceAmount full(zone.energyNeeded);
    if (IsLandingUnlocked()) return full.amountInteger;
    const int cost = std::max(full.amountInteger - beginnersDiscount, 0);
    return LeadsToCampaign(level) ? std::min(cost, GetOwned(full.GetModel()).amountInteger) : cost;
}

bool InteractiveMapsManager::CanEnter(const InteractiveZoneSO& zone, const InteractiveLevelSO& level) {
    return PlayerCanAfford(ResourceAmount(zone.energyNeeded)) || LeadsToCampaign(level);
}

void InteractiveMapsManager::EnterLevelPressed() {
    if (IsChangingGameMode() || !MaySpend()) return;
    const InteractiveZoneSO& zone = GetChosenZone();
    ResourceConfigurationSO* energy = zone.energyNeeded.specificationResource;
    const InteractiveLevelSO& level = GetChosenLevel();
    if (!CanEnter(zone, level)) return GetWallet().OnResourceMissing.Raise(energy);

    PlayOpenMenuAudio();
    SendLevelAnalyticsEvent(level, "START");
    StartTrackingLevel(level);
    // Spend the energy before changing the mode, because that change saves the game.
    Singleton<RechargeSpecialOpsEnergyManager>::get()->Spend(GetEnergyCost(zone, level));
    ChangeGameMode(level.isSurvival ? survivalMode : defenseMode);
}
