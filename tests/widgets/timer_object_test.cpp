#include "widgets/timer_object.h"

#include <gtest/gtest.h>

#include "framework/periods.h"
#include "framework/server_session.h"
#include "platform/preferences.h"
#include "records/preference_names.h"

namespace {

TEST(TimerObject, WritesTheTwoLargestUnits) {
    const std::pair<int, std::string> cases[] = {{-5, "0s"},    {59, "59s"},      {60, "1m"},
                                                 {61, "1m 1s"}, {3659, "1h"},     {3660, "1h 1m"},
                                                 {86460, "1d"}, {176400, "2d 1h"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(FormatCountdown(seconds), text);
}

TEST(TimerObject, CountsToTheNextMondayOnceItIsShown) {
    Label& label = Create("timer", nullptr).Add<Label>();
    label.GetObject().SetActive(false);
    TimerObject& timer = AddTimer(label);
    timer.SetGoalTimeAtWeeklyReset();
    label.GetObject().SetActive(true);
    const std::int64_t left = timer.goalDate - TarselDateTimeParser::DateTimeUtcNow();
    EXPECT_EQ(timer.goalDate.GetDayOfWeek(), 1);
    EXPECT_EQ(timer.goalDate, timer.goalDate.GetDay());
    EXPECT_TRUE(left > 0 && left <= 7 * DateTime::secondsPerDay);
    EXPECT_FALSE(label.text.empty());
    Destroy(label.GetObject());
}

TEST(TimerObject, HasNoTimeLeftWhileANewDayWaits) {
    const DateTime now = GetServerSession().networkTime = *DateTime::From({2026, 3, 18, 12});
    const auto today = static_cast<int>(CountPeriods(Period::Daily, now.ToUnixMilliseconds()));
    for (const int daysAgo : {-1, 0, 1, 2, 8}) {  // -1: the clock was set back
        preferences::SetInt(preferences::renewedDay, today - daysAgo);
        EXPECT_EQ(GetNextDailyReset() <= now, daysAgo > 0) << daysAgo;
        if (daysAgo == 8) EXPECT_LE(GetNextWeeklyReset(), now);
    }
    preferences::Delete(preferences::renewedDay);
    EXPECT_GT(GetNextDailyReset(), now);
    GetServerSession().networkTime = {};
}

}  // namespace
