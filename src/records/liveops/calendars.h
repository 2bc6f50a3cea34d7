#pragma once

#include "framework/date_time.h"
#include "records/new_instances.h"

class DailyLoginDataInstance;
class DailyResetDataContainerInstance;

// The login calendar: a reward for each of the player's first days.
class DailyLoginDataSO : public ModelSO<DailyLoginDataInstance> {};
class DailyLoginDataInstance : public Instance<DailyLoginDataSO> {
public:
    bool TodayCanClaim = true;
    int rewardsClaimed = 0;
    int rewardsAmount = 7;
};

// The record "RESET" of a save: when that save was made. The server takes this as the time of the resets that
// the game confirms.
class DailyResetDataContainerSO : public ModelSO<DailyResetDataContainerInstance> {};
class DailyResetDataContainerInstance : public Instance<DailyResetDataContainerSO> {
public:
    DateTime resetTime;
};
class DailyResetDataContainerInstanceListSO : public InstanceListSO<DailyResetDataContainerInstance> {
public:
    std::shared_ptr<DailyResetDataContainerInstance> GetInstanceByID(std::string_view searchedID) const;
};

constexpr int rouletteSpinsPerDay = 5;

// Each of these is raised after everything for its period has been renewed.
Event<>& OnDailyReset();
Event<>& OnWeeklyReset();
Event<>& OnMonthlyReset();
Event<>& OnYearlyReset();
// Raised once for every start of the main screen, whether or not a reset was due.
Event<>& OnResetActionEnded();
