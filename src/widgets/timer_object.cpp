#include "widgets/timer_object.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/periods.h"
#include "platform/preferences.h"
#include "records/preference_names.h"

namespace {

// The day that the game shows. After midnight, that is still an earlier one, until the player is idle and the
// game renews everything.
DateTime FindRenewedDay() {
    const DateTime today = TarselDateTimeParser::DateTimeUtcNow().GetDay();
    const auto number = static_cast<int>(CountPeriods(Period::Daily, today.ToUnixMilliseconds()));
    const int daysLate = number - preferences::GetInt(preferences::renewedDay, number);
    return today - std::max(daysLate, 0) * DateTime::secondsPerDay;
}

}  // namespace

std::string FormatCountdown(std::int64_t seconds) {
    seconds = std::max<std::int64_t>(seconds, 0);
    const std::int64_t parts[] = {seconds / DateTime::secondsPerDay, seconds / 3600 % 24, seconds / 60 % 60,
                                  seconds % 60};
    constexpr char units[] = "dhms";
    for (int i = 0; i < 3; ++i) {
        if (parts[i] == 0) continue;
        const std::string largest = fmt::format("{}{}", parts[i], units[i]);
        return parts[i + 1] == 0 ? largest : fmt::format("{} {}{}", largest, parts[i + 1], units[i + 1]);
    }
    return fmt::format("{}s", seconds);
}

DateTime GetNextDailyReset() { return FindRenewedDay() + DateTime::secondsPerDay; }

DateTime GetNextWeeklyReset() {
    const DateTime day = FindRenewedDay();
    const int daysSinceMonday = (day.GetDayOfWeek() + 6) % 7;
    return day + (7 - daysSinceMonday) * DateTime::secondsPerDay;
}

void TimerObject::SetGoalTime(DateTime date) {
    goalDate = date;
    isCounting = true;
    Restart();
}

void TimerObject::SetGoalTimeAtDailyReset() { SetGoalTime(GetNextDailyReset()); }

void TimerObject::SetGoalTimeAtWeeklyReset() { SetGoalTime(GetNextWeeklyReset()); }

bool TimerObject::CheckGoalReached() const { return goalDate < TarselDateTimeParser::DateTimeUtcNow(); }

void TimerObject::FinishTimer() {
    isCounting = false;
    StopAllRoutines();
}

void TimerObject::Enabled() {
    if (isCounting) Restart();
}

void TimerObject::Restart() {
    StopAllRoutines();
    StartRoutine(CountDown());
}

Routine TimerObject::CountDown() {
    while (timerText) {
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        timerText->text = prefix + FormatCountdown(goalDate - now) + suffix;
        co_await Until([now] { return TarselDateTimeParser::DateTimeUtcNow() != now; });
    }
}

TimerObject& AddTimer(Label& label, std::string prefix) {
    TimerObject& timer = label.GetObject().Add<TimerObject>();
    timer.timerText = label;
    timer.prefix = std::move(prefix);
    return timer;
}

Label& AddClockPill(Parent parent, const Place& place) {
    Frame& pill = AddFrame(parent, place, frames::pill, theme::deepWell, 0.6f);
    AddImage(pill, {Left(16, 34), Middle(34)}, "icons/clock");
    return AddLabel(pill, {Stretch(56, 20), Stretch()}, "", {27, theme::text}, Align::Center);
}
