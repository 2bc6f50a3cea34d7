#include "records/liveops/daily_quests.h"

#include <algorithm>

const AssetClasses<DailyQuestSO, DailyQuestInstanceListSO> dailyQuestClasses;

void DailyQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
}

void DailyQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = std::min(amount, GetModel()->targetAmount);
    if (amount >= GetModel()->targetAmount) isCompleted = true;
}
