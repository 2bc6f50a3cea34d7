#include "specialops/map/recharge_special_ops_energy_manager.h"

#include "engine/objects/scenes.h"
#include "player/broken_tries.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "specialops/run/horde_manager.h"
#include "startup/server/server_error_manager.h"
#include "stats/owned_effects_manager.h"

void RechargeSpecialOpsEnergyManager::Wake() {
    OnBeforeUnload().Add(*this, &RechargeSpecialOpsEnergyManager::OweForBrokenRun);
    if (auto* errors = Singleton<ServerErrorManager>::get())
        errors->OnStuck.Add(*this, &RechargeSpecialOpsEnergyManager::OweForBrokenRun);
}

void RechargeSpecialOpsEnergyManager::Spend(int energy) {
    SubstractResources({GetResource(), energy});
    spentOnRun = energy;
    StartRecharging();
}

// If the game restarts in the middle of a run, the player gets the run's energy back. This does not apply to
// a run that he has won, lost or left.
void RechargeSpecialOpsEnergyManager::OweForBrokenRun() {
    const auto* run = Singleton<HordeManager>::get();
    if (run && run->HasEnded()) spentOnRun = 0;
    if (IsBeginningAnew()) OweForBrokenTry({GetResource(), std::exchange(spentOnRun, 0)});
}

ResourceConfigurationSO* RechargeSpecialOpsEnergyManager::GetResource() const { return kinds::energy; }

int RechargeSpecialOpsEnergyManager::GetLimit() const {
    return Singleton<OwnedEffectsManager>::get()->CalculateSpecialOpsEnergyLimitOwnedEffect();
}

DateTime& RechargeSpecialOpsEnergyManager::LastUpdateDateTime() const {
    return Shared<EnergyRechargeSO>().lastUpdateDateTime;
}
