#include "specialops/map/recharge_special_ops_energy_manager.h"

#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "stats/owned_effects_manager.h"

ResourceConfigurationSO* RechargeSpecialOpsEnergyManager::GetResource() const { return kinds::energy; }

int RechargeSpecialOpsEnergyManager::GetLimit() const {
    return Singleton<OwnedEffectsManager>::get()->CalculateSpecialOpsEnergyLimitOwnedEffect();
}

DateTime& RechargeSpecialOpsEnergyManager::LastUpdateDateTime() const {
    return Shared<EnergyRechargeSO>().lastUpdateDateTime;
}
