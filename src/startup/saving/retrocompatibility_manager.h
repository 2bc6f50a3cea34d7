#pragma once

#include "engine/objects/event.h"
#include "framework/single_copy.h"

// Remembers the newest version of the app that has run here, and raises an event if there is none, or if its
// saves are too old to be read.
class RetrocompatibilityManager : public SingleCopy<RetrocompatibilityManager> {
public:
    std::string playerPrefsPreviousVersion = "RetrocompatibilityVersion";
    std::string playerPrefsCurrentVersion = "CurrentVersion";
    std::string deleteIfOlderThanIncluded = "6";  // must stay below the app's own version
    // The version before the last update. At the first start after an update, still the one before that.
    std::string previousVersion;
    std::string currentVersion;
    Event<> OnTotallyUnretrocompatible;  // raised in `Wake`, so it reaches only earlier listeners

    void Wake() override;

    std::string GetCurrentVersion();
    std::string GetPreviousVersion();
    void UpdateVersioningPersistence();
    void WipeOutDataAndRestart();
    // Call this after all data was deleted. Stores the app's current version as the last one that ran here.
    void InitializeFreshStart();

    // Also returns true if both are the same. Compares numbers, so 6 is older than 12. A text that is not a
    // version counts as older than any version.
    static bool IsThisVersionOlderThanOther(const std::string& version, const std::string& other);
};

// Remembers the current version after every deletion of the save. It would also delete the save on
// `OnTotallyUnretrocompatible`, but starts to listen only after that was raised.
class DeleteDataIfUnretrocompatible : public Component {
public:
    void Start() override;

private:
    void DeleteSave();
    void BeginAnew();
};
