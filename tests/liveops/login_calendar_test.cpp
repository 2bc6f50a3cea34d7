#include "liveops/logincalendar/first_daily_login_manager.h"

#include "main_mode.h"
#include "records/liveops/calendars.h"
#include "records/player/resource_kinds.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/simple_panel.h"

namespace {

struct LoginCalendarTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        Reach(2, 1);
    }
};

TEST_F(LoginCalendarTest, TheCalendarPaysOneDayAndLeavesADayThatItCannotRead) {
    auto& manager = *Singleton<FirstDailyLoginManager>::get();
    DailyLoginDataInstance& calendar = manager.GetCalendar();
    const auto look = [] {
        OpenScreen("Login calendar");
        PlayOn(0.3);
        CloseAllScreens();
        OpenScreen("Login calendar");
        PlayOn(4, 0.05f);
    };
    manager.ProcessDailyReward("gems~0~7~|");  // a reply that was cut off
    look();
    EXPECT_TRUE(calendar.TodayCanClaim);

    manager.ProcessDailyReward(
        "gems~0~300~|gems~x~1~|gems~0~-5~|doc~4~1~|newer~4~1~|gems~4~1~|gems~0~9~*gems~0~1~|*");
    ASSERT_EQ(manager.rewards.size(), 6u);
    EXPECT_TRUE(manager.rewards[0] && !manager.rewards[1] && !manager.rewards[2] && manager.rewards[3] &&
                !manager.rewards[4] && !manager.rewards[5]);
    look();
    look();
    EXPECT_EQ(Owned(kinds::gems), 300);
    EXPECT_FALSE(calendar.TodayCanClaim);
    calendar.TodayCanClaim = true;
    look();
    EXPECT_EQ(calendar.rewardsClaimed, 1);
    EXPECT_TRUE(calendar.TodayCanClaim);
}

TEST_F(LoginCalendarTest, ASaveThatCountsADayOfTheCalendarHoldsItsReward) {
    auto& manager = *Singleton<FirstDailyLoginManager>::get();
    manager.ProcessDailyReward("gems~0~300~|*");
    manager.ClaimWhileHeWatches();
    PlayOn(1.5, 0.05f);
    ASSERT_EQ(manager.GetCalendar().rewardsClaimed, 1);
    OnPayoutsDue().Raise();
    EXPECT_EQ(Owned(kinds::gems), 300);
    PlayOn(2, 0.05f);
    EXPECT_EQ(Owned(kinds::gems), 300);
}

}  // namespace
