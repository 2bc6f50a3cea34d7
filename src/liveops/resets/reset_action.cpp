#include "liveops/resets/reset_action.h"

#include "engine/clock.h"
#include "engine/objects/create_manager.h"
#include "framework/periods.h"
#include "liveops/resets/reset_steps.h"
#include "platform/preferences.h"
#include "records/liveops/calendars.h"
#include "startup/loading/phases.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

namespace {

// For a new player's first save, and for each confirmation. Mail, calendar and purchases wait meanwhile.
constexpr double patienceSeconds = 10;
constexpr int confirmationRetries = 3;
constexpr float retrySeconds = 20;

struct Reset {
    Period period;
    bool PersistencyManager::* isDue;  // until the server has heard that it was applied
    void (*renew)();
    Routine (*confirm)();
    const char* lastApplied;  // the preference that holds the period's number
};
constexpr Reset resets[] = {
    {Period::Daily, &PersistencyManager::dailyReset, DailyReset, ClientServerConnection::SetDailyReset,
     "LastDailyReset"},
    {Period::Weekly, &PersistencyManager::weeklyReset, WeelkyReset, ClientServerConnection::SetWeeklyReset,
     "LastWeeklyReset"},
    {Period::Monthly, &PersistencyManager::monthlyReset, MonthlyReset,
     ClientServerConnection::SetMonthlyReset, "LastMonthlyReset"},
    {Period::Yearly, &PersistencyManager::yearlyReset, YearlyReset, ClientServerConnection::SetYearlyReset,
     "LastYearlyReset"},
};

int CountToNow(Period period) {
    return static_cast<int>(
        CountPeriods(period, TarselDateTimeParser::DateTimeUtcNow().ToUnixMilliseconds()));
}

// Equal, not "at least": a clock that once was far ahead must not hold up all periods until then.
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

// A new player's wallet is emptied and filled while the mode begins: the day's keys come behind that.
bool HasGameBegun() {
    const auto* phases = Singleton<PhaseManager>::get();
    return !phases || phases->HasEnded();
}

// Behind midnight the server would take it for the new period, which nobody has applied.
bool IsToBeConfirmed(const Reset& reset) { return IsDue(reset) && IsApplied(reset); }

// The server may close a period only once it holds the save that has been renewed.
Routine Confirm(const Reset& reset) {
    if (IsToBeConfirmed(reset)) co_await ForceSaveAndWait();
    if (IsToBeConfirmed(reset)) co_await reset.confirm();
}

Wait UntilPatienceEndsOr(std::function<bool()> isOver) {
    return Until([isOver = std::move(isOver), deadline = Now().realTime + patienceSeconds] {
        return isOver() || Now().realTime >= deadline;
    });
}

}  // namespace

Routine ResetAction::DoResets() {
    if (!HasGameBegun()) co_await Until(HasGameBegun);
    if (IsNewUser()) co_await UntilPatienceEndsOr([] { return !IsNewUser(); });
    for (const Reset& reset : resets) {
        // All are due for a new player; applied later, they would wipe what he has done since.
        if (IsNewUser()) {
            ApplyOnce(reset);
        } else if (IsDue(reset)) {
            ApplyOnce(reset);
            const RoutineHandle confirming = StartRoutine(Confirm(reset));
            co_await UntilPatienceEndsOr([confirming] { return !confirming.IsRunning(); });
        }
    }
    co_await Frames(1);
    OnResetActionEnded().Raise();

    for (int retry = 0; retry < confirmationRetries; ++retry) {
        co_await Seconds(retrySeconds);
        for (const Reset& reset : resets) co_await Confirm(reset);
    }
}

void BuildResets() { CreateManager<ResetAction>("Resets"); }
