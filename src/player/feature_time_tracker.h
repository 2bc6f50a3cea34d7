#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/object.h"

// A stopwatch that runs only while the game does, and that ignores changes to the device's clock.
class TarselFeatureTimeTracker {
public:
    void StartTracking();  // does nothing if it is running
    void StopTracking();
    bool IsRunning() const { return startTime.has_value(); }
    double GetTotalTimeInSeconds() const { return accumulatedTime; }  // only intervals that have ended
    void ResetAccumulatedTime() { accumulatedTime = 0; }

private:
    std::optional<double> startTime;  // empty while it is stopped
    double accumulatedTime = 0;
};

// How long the player spends in some features, for the developers. All totals are sent whenever the app goes
// to the background or comes back.
class TarselFeatureTimeTrackerManager : public Component {
public:
    void StartTrackingFeature(const std::string& featureName);
    void StopTrackingFeature(const std::string& featureName);
    void ResetTrackingFeature(const std::string& featureName);
    void SendFeatureTimeAnalytics();
    double GetGlobalTotalTime();  // hours
    // Returns the hours played since the last call. The stopwatch keeps running.
    double TakeHoursPlayed();

    void Paused(bool paused) override;

private:
    TarselFeatureTimeTracker* Find(const std::string& featureName);

    std::vector<std::pair<std::string, TarselFeatureTimeTracker>> featureTimeTrackers = {
        {"MINE", {}},   {"DUNGEONS", {}},      {"SOPS", {}},           {"SOPS_SURVIVAL", {}},
        {"GLOBAL", {}}, {"LANDING_STATS", {}}, {"LANDING_COLLECT", {}}};
};

// Features call these. Without a manager, nothing is counted.
void StartTrackingFeature(const std::string& featureName);
void StopTrackingFeature(const std::string& featureName);
