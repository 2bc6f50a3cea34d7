// Missions, resets, VIP and double speed.

#include <algorithm>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "framework/game_speed.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "liveops/resets/temporal_game_events_manager.h"
#include "liveops/vip/vip_system_manager.h"
#include "platform/preferences.h"
#include "records/liveops/double_speed.h"
#include "records/liveops/timed_events.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "stats/player_statistics_upgrade_manager.h"

namespace {

constexpr float richDollars = 12.5f;  // enough for VIP 3, which opens the VIP wheel

// --- Missions ---

// Marks all missions before this one as claimed, without paying for them. Resets this one and all later ones.
void GoToMission(int number) {
    for (const auto& quest : GetPlayerData()->questConfiguration.instances) {
        quest->Reset();
        quest->IsCompleted = quest->IsClaimed = quest->questIndex < number;
    }
    if (auto* manager = Singleton<GameplayQuestsManager>::get()) manager->SetupCurrentQuest();
    OnNewQuestSetted().Raise();
}

int CountMissions() { return static_cast<int>(GetPlayerData()->questConfiguration.instances.size()); }

std::string SetMission(const Words& words) {
    if (!GetPlayerData()) return "there is no player yet";
    const std::optional<double> number = words[0] == "last" ? CountMissions() : ReadNumber(words[0]);
    if (!number || *number < 1 || *number > CountMissions()) return "there is no mission " + words[0];
    GoToMission(static_cast<int>(*number));
    return {};
}

// Completes the mission to summon the first gear, because its lesson comes before the main fight.
bool PassGearLesson() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    GameplayQuestInstance* summon = player ? player->questConfiguration.Find("summon_35_gears") : nullptr;
    if (summon && !summon->IsCompleted) summon->SetCurrentAmount(summon->GetModel()->targetAmount);
    return true;
}

bool IsMissionDone() { return GetCurrentQuest() && GetCurrentQuest()->IsCompleted; }

// Returns the upgrade button for the mission, or an empty text while it is too expensive.
std::string FindUpgradeForMission() {
    const auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get();
    const StatisticInstance* wanted =
        shop ? GetPlayerData()->GetStatistic(FindStatisticForMission()) : nullptr;
    return wanted && shop->CanAfford(*wanted) ? wanted->GetModel()->nameStatistic + " upgrade" : "";
}

Routine UpgradeForMission() { return PressWhileThere(FindUpgradeForMission); }

// --- Resets, double speed and VIP ---

std::optional<Reading> ListDuePeriods() {
    const PersistencyManager* saves = PersistencyManager::get();
    if (!saves) return {};
    return std::string(saves->dailyReset ? "D" : "") + (saves->weeklyReset ? "W" : "") +
           (saves->monthlyReset ? "M" : "") + (saves->yearlyReset ? "Y" : "");
}

std::optional<Reading> ReadLastReset(const Words& words) {
    if (words.empty()) return {};
    return preferences::GetInt("Last" + words[0] + "Reset");
}

bool WantsDoubleSpeed() {
    return WatchesVideos() && !TimeAccelerationManager::IsAccelerating() &&
           TimeAccelerationManager::GetLock().IsOpen() &&
           Shared<TimeAccelerationInstance>().remainingUses > 0 && CanPress("Double speed");
}

std::string SpendMoney(const Words& words) {
    const std::optional<double> dollars = ReadNumber(words[0]);
    if (!dollars) return "say: spent 9.99";
    VIPSystemManager::CalculateCurrentVIPLevel(static_cast<float>(*dollars));
    return {};
}

const RegisteredReading readings[] = {
    {"mission", "the number of the current mission",
     []() -> std::optional<Reading> {
         if (!GetCurrentQuest()) return {};
         return GetCurrentQuest()->questIndex;
     }},
    {"claimable", "1 if the current mission can be claimed", [] { return IsMissionDone(); }},
    {"days", "how many daily resets the player has had",
     [] { return Shared<PlayerTrackingDataInstance>().totalDaysEntered; }},
    {"due", "the resets that the game has yet to confirm to the server: DWMY", ListDuePeriods},
    {"renewed", "the number of the last period that was reset: renewed Weekly", ReadLastReset},
    {"event", "the running timed event",
     []() -> std::optional<Reading> {
         const TemporalGameEventSO* event = TemporalGameEventsManager::GetBoostedRole();
         return event ? event->ID : "";
     }},
    {"pace", "the speed of the fight, 1 or 2", [] { return GetTarselTimeScale(); }},
    {"speedups", "how often double speed can still be used today",
     [] { return Shared<TimeAccelerationInstance>().remainingUses; }},
};
const RegisteredCommand commands[] = {
    {"mission 12", "makes this the current mission; also: mission last", SetMission},
    {"spent 9.99", "sets the VIP level that this many dollars buy, until it is next recalculated",
     SpendMoney},
};

const RegisteredReadyShare gearLesson("the mission of the gear lesson", PassGearLesson);
const RegisteredRichShare missions("missions", [] { GoToMission(CountMissions()); });
const RegisteredRichShare vip("VIP", [] { VIPSystemManager::CalculateCurrentVIPLevel(richDollars); });

const RegisteredHabit habits[] = {
    {"claim the mission", 1, IsMissionDone, [] { return Press("Mission/Claim"); }},
    {"upgrade for the mission", 2, [] { return !FindUpgradeForMission().empty(); }, UpgradeForMission},
    {"double speed", 30, WantsDoubleSpeed, [] { return Press("Double speed"); }},
};

}  // namespace
