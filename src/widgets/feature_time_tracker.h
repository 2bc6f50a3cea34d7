#pragma once

#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "framework/date_time.h"

// A stopwatch on the server's clock.
class TarselFeatureTimeTracker {
public:
    void StartTracking();  // a running one keeps its start
    void StopTracking();
    bool IsRunning() const { return startTime.IsKnown(); }
    double GetTotalTimeInSeconds() const {
        return static_cast<double>(accumulatedTime);
    }  // closed intervals only
    void ResetAccumulatedTime() { accumulatedTime = 0; }

private:
    DateTime startTime;  // unknown: it stands
    std::int64_t accumulatedTime = 0;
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
