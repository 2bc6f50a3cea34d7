#include "records/player/player_tracking.h"

#include <fmt/format.h>

#include "platform/preferences.h"
#include "records/characters/characters.h"
#include "records/liveops/shop.h"
#include "records/player/player.h"
#include "records/preference_names.h"
#include "records/shared.h"

void PlayerTrackingDataInstance::SetInitialValues() {
    totalHoursPlayed = 0;
    totalMoneyPaid = "0$";
    noADSpurchased = false;
    totalDaysEntered = videosAds = videosAdsViewed = videosAdsSkipped = charactersUnlocked = playerLevel = 0;
    lastSave = {};
}

void PlayerTrackingDataInstance::SetTrackingValues(double hoursPlayed) {
    totalHoursPlayed += std::max(hoursPlayed, 0.0);

    float money = 0;
    for (const auto& offer : Shared<InAppPurchaseInstanceListSO>().GetItems()) {
        offer->totalTimesBuyed = std::max(offer->totalTimesBuyed, offer->timesBuyed);
        money += offer->GetModel()->priceInDollars * static_cast<float>(offer->totalTimesBuyed);
    }
    totalMoneyPaid = fmt::format("{}", money);
    if (preferences::GetInt(preferences::noAds) == 1) noADSpurchased = true;

    charactersUnlocked = playerLevel = 0;
    for (const auto& character : GetPlayerData()->charactersList) {
        if (!character->IsUnlocked) continue;
        ++charactersUnlocked;
        playerLevel += character->levelAttributeInstance->currentLevel;
    }
}
