#include "widgets/timer_object.h"

#include <gtest/gtest.h>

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

}  // namespace
