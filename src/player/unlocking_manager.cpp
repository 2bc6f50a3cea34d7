#include "player/unlocking_manager.h"

#include <fmt/format.h>

#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"

namespace {

bool IsCompleted(const PlayerGameplayDataInstance& player, const UnlockingSpecification& lock) {
    auto isOf = [](const auto& record, const auto* model) {
        return model && record->GetModel()->ID == model->ID;
    };
    for (const auto& map : player.specialOpsMapsInstancesList) {
        if (!isOf(map, lock.specialOpsMap)) continue;
        for (const auto& zone : map->MapZonesInstances) {
            if (!isOf(zone, lock.specialOpsZone)) continue;
            for (const auto& level : zone->ZoneLevelsInstances) {
                if (isOf(level, lock.specialOpsLevel)) return level->isCompleted;
            }
        }
    }
    return false;
}

}  // namespace

bool UnlockingManager::CheckIfUnlock(const UnlockingSpecification& condition) {
    PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || !player->maxGlobalLevelProgression.currentLevelDifficulty) return false;
    switch (condition.wayToUnlock) {
        case UnlockingTypeSO::Quest: {
            const auto quest = player->questConfiguration.GetCurrentQuest();
            return quest && quest->questIndex >= condition.Quest;
        }
        case UnlockingTypeSO::Level: {
            const GlobalLevelProgression& best = player->maxGlobalLevelProgression;
            const int order = ComparePositions(best, condition.Level);
            const bool isWaveReached =
                !condition.CheckWave || best.currentWave >= condition.Level.currentWave;
            return order > 0 || (order == 0 && isWaveReached);
        }
        case UnlockingTypeSO::Stat: {
            const StatisticInstance* statistic = player->GetStatistic(condition.StatRequired);
            return statistic && statistic->level >= condition.GetOpeningStatLevel();
        }
        case UnlockingTypeSO::SOpsLevel:
            return IsCompleted(*player, condition);
        case UnlockingTypeSO::None:
            break;
    }
    return false;
}

bool UnlockingManager::CheckIfUnlock(const GlobalLevelProgression& position) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player && ComparePositions(player->maxGlobalLevelProgression, position) >= 0;
}

std::string UnlockingManager::UnlockingSpecificationToString(const UnlockingSpecification& condition,
                                                             const char* color) {
    const GlobalLevelProgression& level = condition.Level;
    switch (condition.wayToUnlock) {
        case UnlockingTypeSO::Quest:
            return fmt::format("Unlock at <color={}>Quest {}</color>", color, condition.Quest);
        case UnlockingTypeSO::Level:
            return fmt::format(
                "Unlock at <color={}> {} {} - {}</color>", color,
                level.currentLevelDifficulty ? level.currentLevelDifficulty->difficultyName : "",
                level.currentRound, level.currentStage);
        default:
            return "";
    }
}

void UnlockingManager::CheckAndUpdatePlayerUnlockables() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    for (const auto& slot : player->UnlockedSlots) {
        if (CheckIfUnlock(slot->GetModel()->UnlockingSpecification)) slot->isUnlocked = true;
    }
}
