#pragma once

#include "framework/date_time.h"
#include "framework/serializable_data_asset.h"

// What the makers want to know about how somebody plays.
class PlayerTrackingDataInstance : public SerializableDataAsset {
public:
    double totalHoursPlayed = 0;  // each save adds some seconds
    int totalDaysEntered = 0;
    std::string totalMoneyPaid = "0$";
    bool noADSpurchased = false;
    int videosAds = 0, videosAdsViewed = 0, videosAdsSkipped = 0;
    int charactersUnlocked = 0;
    int playerLevel = 0;  // of all unlocked characters together
    DateTime lastSave;

    void SetInitialValues();
    // Counts anew what the player has bought and unlocked, and adds the time he played.
    void SetTrackingValues(double hoursPlayed);
};
