#pragma once

#include "framework/date_time.h"
#include "records/new_instances.h"

class DailyLoginDataInstance;
class DailyResetDataContainerInstance;

// A reward for each of the first days.
class DailyLoginDataSO : public ModelSO<DailyLoginDataInstance> {};
class DailyLoginDataInstance : public Instance<DailyLoginDataSO> {
public:
    bool TodayCanClaim = true;
    int rewardsClaimed = 0;
    int rewardsAmount = 7;
};

// When the day's quests, videos and keys are renewed: the record of the model "RESET".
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

// Each is raised when all that its period renews is renewed.
Event<>& OnDailyReset();
Event<>& OnWeeklyReset();
Event<>& OnMonthlyReset();
Event<>& OnYearlyReset();
// Once for every start of the main screen, whether anything was due or not.
Event<>& OnResetActionEnded();
