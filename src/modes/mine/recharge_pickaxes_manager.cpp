#include "modes/mine/recharge_pickaxes_manager.h"

#include <algorithm>

#include "records/modes/mine.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "startup/services/push_notifications_manager.h"
#include "stats/owned_effects_manager.h"

namespace {

constexpr double shortestPeriod = 60;  // seconds

const NamedAsset<PushNotificationSO> pickaxesPushNotificationSO("pickaxes_complete");

}  // namespace

ResourceConfigurationSO* RechargePickaxesManager::GetResource() const { return kinds::pickaxes; }

int RechargePickaxesManager::GetLimit() const {
    return Singleton<OwnedEffectsManager>::get()->CalculatePickaxeLimitOwnedEffect();
}

void RechargePickaxesManager::SetPickaxesNotification() const {
    const auto seconds = static_cast<std::int64_t>(GetPeriodSeconds() * (GetLimit() - GetAmount()));
    RemindAt(*pickaxesPushNotificationSO.Get(), TarselDateTimeParser::DateTimeUtcNow() + seconds);
}

double RechargePickaxesManager::GetPeriodSeconds() const {
    const double reduction =
        Singleton<OwnedEffectsManager>::get()->CalculatePickaxeRechargeReductionOwnedEffect().ToDouble();
    return std::max(baseRechargeTime * 60 * (100 - reduction) / 100, shortestPeriod);
}

DateTime& RechargePickaxesManager::LastUpdateDateTime() const {
    return Shared<PickaxeRechargeSO>().lastUpdateDateTime;
}
