#pragma once

#include "records/new_instances.h"

class DailyQuestInstance;

class DailyQuestSO : public ModelSO<DailyQuestInstance> {
public:
    int targetAmount = 1;
    void Fields(FieldList& fields) override;
};

class DailyQuestInstance : public Instance<DailyQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;

    void SetCurrentAmount(int amount);  // stops at the target and completes the quest there
};

class DailyQuestInstanceListSO : public InstanceListSO<DailyQuestInstance> {};
