#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/object.h"

// A stopwatch that stands still while the app is in the background, and that no change of a clock moves.
class TarselFeatureTimeTracker {
public:
    void StartTracking();  // a running one keeps its start
    void StopTracking();
    bool IsRunning() const { return startTime.has_value(); }
    double GetTotalTimeInSeconds() const { return accumulatedTime; }  // closed intervals only
    void ResetAccumulatedTime() { accumulatedTime = 0; }

private:
    std::optional<double> startTime;  // none: it stands
    double accumulatedTime = 0;
};

// How long the player spends where, for the makers. Whenever the app goes or comes back, all totals are sent.
class TarselFeatureTimeTrackerManager : public Component {
public:
    void StartTrackingFeature(const std::string& featureName);
    void StopTrackingFeature(const std::string& featureName);
    void ResetTrackingFeature(const std::string& featureName);
    void SendFeatureTimeAnalytics();
    double GetGlobalTotalTime();  // hours
    // The hours played since the last call; the stopwatch goes on.
    double TakeHoursPlayed();

    void Paused(bool paused) override;

private:
    TarselFeatureTimeTracker* Find(const std::string& featureName);

    std::vector<std::pair<std::string, TarselFeatureTimeTracker>> featureTimeTrackers = {
        {"MINE", {}},   {"DUNGEONS", {}},      {"SOPS", {}},           {"SOPS_SURVIVAL", {}},
        {"GLOBAL", {}}, {"LANDING_STATS", {}}, {"LANDING_COLLECT", {}}};
};

// For the features themselves. Without a manager nothing is counted.
void StartTrackingFeature(const std::string& featureName);
void StopTrackingFeature(const std::string& featureName);
