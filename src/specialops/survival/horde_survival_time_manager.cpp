#include "specialops/survival/horde_survival_time_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/interface/theme.h"
#include "framework/game_speed.h"
#include "specialops/level_analytics.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"

namespace {

constexpr int minute = 60;
constexpr int labelledMinutes = 5;

}  // namespace

void HordeSurvivalTimeManager::Wake() {
    currentPlaytime = GetChosenZone().GetTotalTime(GetChosenLevel());
    timeTillNextDecision = decisionPeriod = GetChosenZone().firstDecisionTime;
}

void HordeSurvivalTimeManager::StartTimer() {
    timersCoroutine.Stop();
    timersCoroutine = StartRoutine(StartTimerSequence());
}

void HordeSurvivalTimeManager::RestartDecisionTimer(int seconds) {
    timeTillNextDecision = decisionPeriod = seconds;
    CheckTimeLeftPanelSpawn();
}

Routine HordeSurvivalTimeManager::StartTimerSequence() {
    const HordeManager& run = GetRun();
    Rhythm seconds;
    while (currentPlaytime > 0) {
        if (!run.AreTimersRunning()) co_await Until([&run] { return run.AreTimersRunning(); });
        --currentPlaytime;
        timeTillNextDecision = std::max(timeTillNextDecision - 1, 0);
        CheckTimeLeftPanelSpawn();
        if (std::ranges::count(GetChosenZone().GetWaveTimes(GetChosenLevel()), currentPlaytime))
            OnNextWaveCall.Raise();
        co_await seconds.Next(1);
        if (timeTillNextDecision == 0) OnDecisionCall.Raise();
    }
    timeEnded = true;
    if (run.AreTimersRunning()) CheckTimeLeftPanelSpawn();
}

void HordeSurvivalTimeManager::CheckTimeLeftPanelSpawn() {
    if (currentPlaytime % minute != 0) return;
    OnMinutePassed.Raise();
    const int minutes = currentPlaytime / minute;
    if (minutes == 0 || currentPlaytime >= GetChosenZone().GetTotalTime(GetChosenLevel())) return;
    GetRun().OnAnnounced.Raise({fmt::format("{} {} LEFT!", minutes, minutes == 1 ? "MINUTE" : "MINUTES"),
                                "icons/clock", theme::action});
    SendLevelAnalyticsEvent(GetChosenLevel(), "MINUTE",
                            minutes <= labelledMinutes ? fmt::format("_Minute_{:02}", minutes) : "_Default");
}
