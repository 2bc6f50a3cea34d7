#pragma once

#include "framework/date_time.h"
#include "framework/serializable_data_asset.h"

// What the developers want to know about how people play.
class PlayerTrackingDataInstance : public SerializableDataAsset {
public:
    double totalHoursPlayed = 0;  // a double, because each save adds only a little
    int totalDaysEntered = 0;
    std::string totalMoneyPaid = "0$";
    bool noADSpurchased = false;
    int videosAds = 0, videosAdsViewed = 0, videosAdsSkipped = 0;
    int charactersUnlocked = 0;
    int playerLevel = 0;  // the levels of all unlocked characters, added up
    DateTime lastSave;

    void SetInitialValues();
    // Counts again what the player has bought and unlocked, and adds the time played.
    void SetTrackingValues(double hoursPlayed);
};
