#include "player/feature_time_tracker.h"

#include <algorithm>

#include "engine/clock.h"
#include "platform/log.h"
#include "platform/services/analytics.h"

void TarselFeatureTimeTracker::StartTracking() {
    if (!startTime) startTime = Now().realTime;
}

void TarselFeatureTimeTracker::StopTracking() {
    if (!startTime) return;
    accumulatedTime += Now().realTime - *startTime;
    startTime.reset();
}

TarselFeatureTimeTracker* TarselFeatureTimeTrackerManager::Find(const std::string& featureName) {
    const auto found =
        std::ranges::find(featureTimeTrackers, featureName, [](const auto& entry) { return entry.first; });
    if (found != featureTimeTrackers.end()) return &found->second;
    LogError("Feature " + featureName + " not found.");
    return nullptr;
}

void TarselFeatureTimeTrackerManager::StartTrackingFeature(const std::string& featureName) {
    if (auto* tracker = Find(featureName)) tracker->StartTracking();
}
void TarselFeatureTimeTrackerManager::StopTrackingFeature(const std::string& featureName) {
    if (auto* tracker = Find(featureName)) tracker->StopTracking();
}
void TarselFeatureTimeTrackerManager::ResetTrackingFeature(const std::string& featureName) {
    if (auto* tracker = Find(featureName)) tracker->ResetAccumulatedTime();
}

void TarselFeatureTimeTrackerManager::SendFeatureTimeAnalytics() {
    for (const auto& [name, tracker] : featureTimeTrackers) {
        SendDesignEvent("TIME:" + name + "_TIME", tracker.GetTotalTimeInSeconds());
    }
}

double TarselFeatureTimeTrackerManager::GetGlobalTotalTime() {
    return Find("GLOBAL")->GetTotalTimeInSeconds() / 3600;
}

double TarselFeatureTimeTrackerManager::TakeHoursPlayed() {
    TarselFeatureTimeTracker& global = *Find("GLOBAL");
    const bool wasRunning = global.IsRunning();
    global.StopTracking();
    const double hours = GetGlobalTotalTime();
    global.ResetAccumulatedTime();
    if (wasRunning) global.StartTracking();
    return hours;
}

void TarselFeatureTimeTrackerManager::Paused(bool) {
    for (auto& [name, tracker] : featureTimeTrackers) {
        if (name != "GLOBAL") tracker.StopTracking();
    }
    SendFeatureTimeAnalytics();
}

void StartTrackingFeature(const std::string& featureName) {
    if (auto* times = Singleton<TarselFeatureTimeTrackerManager>::get())
        times->StartTrackingFeature(featureName);
}

void StopTrackingFeature(const std::string& featureName) {
    if (auto* times = Singleton<TarselFeatureTimeTrackerManager>::get())
        times->StopTrackingFeature(featureName);
}
