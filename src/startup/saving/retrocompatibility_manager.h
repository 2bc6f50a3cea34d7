#pragma once

#include "engine/objects/event.h"
#include "framework/single_copy.h"

// Knows which version of the app ran here last, and tells when that was too old for its save to be read.
class RetrocompatibilityManager : public SingleCopy<RetrocompatibilityManager> {
public:
    std::string playerPrefsPreviousVersion = "RetrocompatibilityVersion";
    std::string playerPrefsCurrentVersion = "CurrentVersion";
    std::string deleteIfOlderThanIncluded = "6";  // must stay below the app's own version
    std::string previousVersion;                  // before the last update
    std::string currentVersion;
    Event<> OnTotallyUnretrocompatible;  // as it wakes: only who listened before hears of it

    void Wake() override;

    std::string GetCurrentVersion();
    std::string GetPreviousVersion();
    void UpdateVersioningPersistence();
    void WipeOutDataAndRestart();
    // After a wipe: from now on this version counts as the last one.
    void InitializeFreshStart();

    // Also true when both are the same. Compares 12 and 6 as numbers; what is no version is older than any.
    static bool IsThisVersionOlderThanOther(const std::string& version, const std::string& other);
};

// Ties the wipe to the save orchestrator.
class DeleteDataIfUnretrocompatible : public Component {
public:
    void Start() override;

private:
    void DeleteSave();
    void BeginAnew();
};
