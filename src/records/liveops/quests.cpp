#include "records/liveops/quests.h"

#include <algorithm>

const AssetClasses<GameplayQuestSO, DailyQuestSO, DailyQuestInstanceListSO> questClasses;

void GameplayQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
}

void GameplayQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = amount;
    if (amount >= GetModel()->targetAmount) IsCompleted = true;
}

std::shared_ptr<GameplayQuestInstance> QuestConfiguration::GetCurrentQuest() {
    if (instances.empty()) return nullptr;
    const auto next = std::ranges::find_if(instances, [](const auto& quest) { return !quest->IsClaimed; });
    if (next != instances.end()) return *next;
    GameplayQuestInstance& last = *instances.back();
    last.currentAmount = 0;
    last.IsCompleted = last.IsClaimed = false;
    return instances.back();
}

void DailyQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
}

void DailyQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = std::min(amount, GetModel()->targetAmount);
    if (amount >= GetModel()->targetAmount) isCompleted = true;
}
