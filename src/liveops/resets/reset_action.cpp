#include "liveops/resets/reset_action.h"

#include <algorithm>
#include <span>

#include "ads/ads_manager.h"
#include "engine/clock.h"
#include "engine/interface/touch.h"
#include "engine/objects/create_manager.h"
#include "engine/objects/scenes.h"
#include "framework/periods.h"
#include "liveops/resets/reset_steps.h"
#include "platform/preferences.h"
#include "platform/web.h"
#include "records/liveops/calendars.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "startup/loading/phases.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/client_server_connection.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

// The longest wait for a new player's first save, and for each confirmation. Mail, calendar and purchases
// have to wait for these as well.
constexpr double patienceSeconds = 10;
constexpr int confirmationRetries = 3;
constexpr float retrySeconds = 20;
// Seconds before each request that asks whether a new day is due, as the server's midnight may come a little
// after ours. Each pause is twice as long as the last, because all players ask at the same time.
constexpr float firstPause = 5, longestPause = 300;
constexpr double leisureSeconds = 2;

struct Reset {
    Period period;
    bool PersistencyManager::* isDue;  // true until the server knows that it was applied
    void (*renew)();
    Routine (*confirm)();
    const char* lastApplied;  // the preference with the number of the last applied period
};
constexpr Reset resets[] = {
    {Period::Daily, &PersistencyManager::dailyReset, DailyReset, ClientServerConnection::SetDailyReset,
     preferences::renewedDay},
    {Period::Weekly, &PersistencyManager::weeklyReset, WeelkyReset, ClientServerConnection::SetWeeklyReset,
     "LastWeeklyReset"},
    {Period::Monthly, &PersistencyManager::monthlyReset, MonthlyReset,
     ClientServerConnection::SetMonthlyReset, "LastMonthlyReset"},
    {Period::Yearly, &PersistencyManager::yearlyReset, YearlyReset, ClientServerConnection::SetYearlyReset,
     "LastYearlyReset"},
};
constexpr std::span daysAndWeeks(resets, 2);  // months and years renew nothing

int CountToNow(Period period) {
    return static_cast<int>(
        CountPeriods(period, TarselDateTimeParser::DateTimeUtcNow().ToUnixMilliseconds()));
}

// Compares with "equal", not "at least": otherwise, a clock that was once far ahead would block all resets
// until that date is reached.
bool IsApplied(const Reset& reset) {
    return preferences::GetInt(reset.lastApplied) == CountToNow(reset.period);
}

void ApplyOnce(const Reset& reset) {
    if (IsApplied(reset)) return;
    reset.renew();
    preferences::SetWithSave(reset.lastApplied, CountToNow(reset.period));
}

bool IsDue(const Reset& reset) {
    const PersistencyManager* saves = PersistencyManager::get();
    return saves && saves->*reset.isDue;
}

bool IsNewUser() { return PersistencyManager::get() && PersistencyManager::get()->newUser; }

// Also true for a player who quit before first reaching the main screen. The server then calls nothing due,
// as his first save has already confirmed all resets.
bool IsFirstDay() { return Shared<PlayerTrackingDataInstance>().totalDaysEntered == 0; }

// A new player's wallet is emptied and filled while the mode begins. The day's keys must be added after that.
bool HasGameBegun() {
    const auto* phases = Singleton<PhaseManager>::get();
    return !phases || phases->HasEnded();
}

// A reset from before midnight must not be confirmed after it: the server would confirm the new period, which
// has not been applied yet.
bool IsToBeConfirmed(const Reset& reset) { return IsDue(reset) && IsApplied(reset); }

// The server may close a period only once it has the save with the renewed records.
Routine Confirm(const Reset& reset) {
    if (IsToBeConfirmed(reset)) co_await ForceSaveAndWait();
    if (IsToBeConfirmed(reset)) co_await reset.confirm();
}

Wait UntilPatienceEndsOr(std::function<bool()> isOver) {
    return Until([isOver = std::move(isOver), deadline = Now().realTime + patienceSeconds] {
        return isOver() || Now().realTime >= deadline;
    });
}

bool IsPlayerBusy() {
    return !ListOpenWindows().empty() || IsAdShowing() || !GetTouches().empty() || IsLessonRunning() ||
           IsChangingGameMode() || GetPlayerData()->globalLevelProgression.IsAtBoss();
}

Wait UntilAtLeisure() {
    return Until([lastBusy = Now().realTime]() mutable {
        if (IsPlayerBusy()) lastBusy = Now().realTime;
        return Now().realTime - lastBusy >= leisureSeconds;
    });
}

// Starts the new day, as the countdowns promise, for players who play past midnight or return from another
// mode after it. Once the server says that the day is due, the game reloads, as after a long absence. Also
// asks for the week again, in case the answer was lost while the game loaded.
Routine AwaitNewDay() {
    const auto isMissing = [](const Reset& reset) { return IsDue(reset) && !IsApplied(reset); };
    for (float pause = firstPause;; pause = std::min(2 * pause, longestPause)) {
        co_await Until([] { return !std::ranges::all_of(daysAndWeeks, IsApplied); });
        co_await Seconds(pause);
        co_await Until(IsInternetReachable);
        co_await ClientServerConnection::GetEveryResetData();
        if (std::ranges::any_of(daysAndWeeks, isMissing)) break;
    }
    co_await UntilAtLeisure();
    ShowNotice("A new day begins!");
    co_await UntilAtLeisure();
    ForceSaveAll();
    LoadSceneAlone("Loading");
}

}  // namespace

Routine ResetAction::DoResets() {
    if (!HasGameBegun()) co_await Until(HasGameBegun);
    if (IsNewUser()) co_await UntilPatienceEndsOr([] { return !IsNewUser(); });
    const Ref<PersistencyManager> saves = PersistencyManager::get();
    const bool isFirstDay = IsFirstDay();
    for (const Reset& reset : resets) {
        // For a new player, all resets are due now. Later, they would wipe out what he has done since.
        if (saves && saves->isNewlyLoaded && (isFirstDay || IsDue(reset))) ApplyOnce(reset);
        if (!IsNewUser() && IsDue(reset)) {
            const RoutineHandle confirming = StartRoutine(Confirm(reset));
            co_await UntilPatienceEndsOr([confirming] { return !confirming.IsRunning(); });
        }
    }
    if (saves) saves->isNewlyLoaded = false;
    co_await Frames(1);
    OnResetActionEnded().Raise();
    if (saves) StartRoutine(AwaitNewDay());  // without saves there is no server to ask

    for (int retry = 0; retry < confirmationRetries; ++retry) {
        co_await Seconds(retrySeconds);
        for (const Reset& reset : resets) co_await Confirm(reset);
    }
}

void BuildResets() { CreateManager<ResetAction>("Resets"); }
