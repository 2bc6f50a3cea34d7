#include "savecodec/optimized_persistence_manager.h"

#include <fmt/format.h>

#include "framework/date_time.h"
#include "platform/log.h"
#include "player/feature_time_tracker.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/shared.h"
#include "savecodec/save_groups.h"
#include "stats/total_power.h"

std::string OptimizedPersistenceManager::GeneratePersistanceSaveDataString() {
    if (!GetPlayerData()) SetDefaultDataInstances();
    auto* times = Singleton<TarselFeatureTimeTrackerManager>::get();
    Shared<PlayerTrackingDataInstance>().SetTrackingValues(times ? times->TakeHoursPlayed() : 0);

    SaveTextWriter writer(oldData.size() + oldData.size() / 8);
    GroupList groups(writer);
    VisitSaveGroups(groups);
    groups.CloseAll();
    std::string text = writer.Take();
    OnPersistenceDataGenerated.Raise();
    if (oldData.empty()) oldData = text;
    return text;
}

void OptimizedPersistenceManager::SetDataInstances(const std::string& globalData) {
    SetDefaultDataInstances();
    oldData = globalData;
    const SaveGroups texts(globalData);
    GroupList groups(texts);
    VisitSaveGroups(groups);
    GetPlayerData()->gearPlayerConfiguration.Synchronize();
    OnPersistenceDataLoaded.Raise();
    const DateTime::Parts now = TarselDateTimeParser::DateTimeUtcNow().GetParts();
    LogInfo(fmt::format(
        "<color=orange>[PERSISTENCY]</color> <color=GREEN>[OK]</color> Successfully loaded player data."
        "[{:04}-{:02}-{:02} {:02}:{:02}:{:02}.000]",
        now.year, now.month, now.day, now.hour, now.minute, now.second));
}

IdleNumber OptimizedPersistenceManager::CalculateTotalPower() {
    return ::CalculateTotalPower(PowerFor::Leaderboard);
}

PlayerProfilesInstanceListSO& OptimizedPersistenceManager::GetPlayerDataContainer() {
    return Shared<PlayerProfilesInstanceListSO>();
}
