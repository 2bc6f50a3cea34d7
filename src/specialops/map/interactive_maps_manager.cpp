#include "specialops/map/interactive_maps_manager.h"

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "specialops/level_analytics.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "specialops/special_ops_settings.h"
#include "startup/scenes/game_modes.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr int beginnersDiscount = 2;

const NamedAsset<GameModeSO> defenseMode("HordeDefenseMode"), survivalMode("HordeSurvivalMode");
const NamedAsset<UnlockeableSlotSO> specialOpsLock("tab_ops");

}  // namespace

void BuildSpecialOps() {
    Create("Special Ops managers", nullptr, [](Object& managers) {
        managers.Add<InteractiveMapsManager>();
        managers.Add<HordeDefenseZoneRewardsManager>();
    });
}

Routine InteractiveMapsManager::ReopenMap() {
    co_await Frames(1);  // all who start with the scene have seen where he comes from
    auto& data = Shared<HordeDefenseDataSO>();
    const bool isBack = data.LastPlayedInteractiveLevelModel && data.LastPlayedInteractiveZoneModel;
    data.LastPlayedInteractiveLevelModel = nullptr;
    data.LastPlayedInteractiveZoneModel = nullptr;
    if (!isBack || !UnlockingManager::CheckIfUnlock(specialOpsLock->UnlockingSpecification)) co_return;
    const InteractiveMapInstance& map = *GetSpecialOpsMap();
    OpenScreen("Special Ops", map.MapZonesInstances[map.FindNextPlayableZone()]->GetModel()->ID);
}

int InteractiveMapsManager::GetEnergyCost(const InteractiveZoneSO& zone) {
    const int cost = zone.energyNeeded.specificationNumberInteger;
    return IsLandingUnlocked() ? cost : std::max(cost - beginnersDiscount, 0);
}

bool InteractiveMapsManager::CanEnter(const InteractiveZoneSO& zone) {
    return PlayerCanAfford(ResourceAmount(zone.energyNeeded));
}

void InteractiveMapsManager::EnterLevel() {
    if (IsChangingGameMode()) return;
    const InteractiveZoneSO& zone = GetChosenZone();
    ResourceConfigurationSO* energy = zone.energyNeeded.specificationResource;
    if (!CanEnter(zone)) return GetWallet().OnResourceMissing.Raise(energy);

    const InteractiveLevelSO& level = GetChosenLevel();
    PlayOpenMenuAudio();
    SendLevelAnalyticsEvent(level, "START");
    StartTrackingLevel(level);
    // Before the change, whose save keeps it.
    SubstractResources({energy, GetEnergyCost(zone)});
    Singleton<RechargeSpecialOpsEnergyManager>::get()->StartRecharging();
    ChangeGameMode(level.isSurvival ? survivalMode : defenseMode);
}
