#include "startup/player_tracking.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/preferences.h"
#include "records/player.h"
#include "records/player_tracking.h"
#include "records/shared.h"
#include "records/shop.h"
#include "startup/feature_time_tracker.h"

namespace {

void AddPlayTime(PlayerTrackingDataInstance& tracking) {
    auto* times = Singleton<TarselFeatureTimeTrackerManager>::get();
    if (!times) return;
    times->StopTrackingFeature("GLOBAL");
    tracking.totalHoursPlayed += static_cast<float>(times->GetGlobalTotalTime());
    times->ResetTrackingFeature("GLOBAL");
}

float CountMoneyPaid() {
    float money = 0;
    for (const auto& purchase : Shared<InAppPurchaseInstanceListSO>().GetItems()) {
        purchase->totalTimesBuyed = std::max(purchase->totalTimesBuyed, purchase->timesBuyed);
        money += purchase->GetModel()->priceInDollars * static_cast<float>(purchase->totalTimesBuyed);
    }
    return money;
}

}  // namespace

void SetTrackingValues(PlayerTrackingDataInstance& tracking, const PlayerProfilesInstanceListSO& profiles) {
    AddPlayTime(tracking);
    tracking.totalMoneyPaid = fmt::format("{:.7g}", CountMoneyPaid());
    tracking.noADSpurchased |= preferences::GetInt("NoAds") == 1;
    tracking.charactersUnlocked = tracking.playerLevel = 0;
    const auto profile = profiles.GetUnique();
    if (!profile) return;
    for (const auto& character : profile->GameplayDataInstance->charactersList) {
        if (!character->IsUnlocked) continue;
        ++tracking.charactersUnlocked;
        tracking.playerLevel += character->levelAttributeInstance->currentLevel;
    }
}
