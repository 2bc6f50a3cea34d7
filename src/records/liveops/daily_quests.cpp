#include "records/liveops/daily_quests.h"

#include <algorithm>

#include "records/player/unlocking.h"

const AssetClasses<DailyQuestTypeSO, DailyQuestSO, DailyQuestInstanceListSO> dailyQuestClasses;

EnumNames NamesOf(DailyQuestType) {
    return {"None",
            "Clear_Stages",
            "Clear_Boss_Rush",
            "Clear_Gold_Rush",
            "Clear_Zombie_King",
            "Clear_Special_Ops",
            "Complete_Daily_Quests",
            "Defeat_Enemies",
            "Summon_Items",
            "Watch_Ads"};
}

void DailyQuestTypeSO::Fields(FieldList& fields) {
    fields("questDescription", questDescription);
    fields("questType", questType);
}

void DailyQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("dailyQuestType", dailyQuestType);
    fields("targetAmount", targetAmount);
    fields("isBonusDaily", isBonusDaily);
    fields("rewards", rewards);
    fields.Optional("unlockingSlotSO", unlockingSlotSO);
}

void DailyQuestSO::Check(const ContentComplaint& complain) const {
    if (targetAmount < 1) complain("targetAmount must be at least 1");
    if (rewards.empty()) complain("rewards is empty");
}

void DailyQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = std::min(amount, GetModel()->targetAmount);
    if (amount >= GetModel()->targetAmount) isCompleted = true;
}
