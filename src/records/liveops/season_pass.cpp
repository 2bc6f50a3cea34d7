#include "records/liveops/season_pass.h"

const AssetClasses<SeasonPassQuestSO, SeasonPassRewardSO, SeasonPassLoopableRewardSO, SeasonPassSO,
                   SeasonPassInstanceListSO>
    seasonPassClasses;

void SeasonPassQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
}

void SeasonPassQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = amount;
    if (amount >= GetModel()->targetAmount) isCompleted = true;
}

std::shared_ptr<SeasonPassInstance> SeasonPassSO::GetInstance() {
    auto season = std::make_shared<SeasonPassInstance>();
    season->QuestList.SetInstances(GetNewInstances(questList));
    season->FreeRewardsList.SetInstances(GetNewInstances(freeRewardsList));
    season->PremiumRewardsList.SetInstances(GetNewInstances(premiumRewardsList));
    season->LoopableRewardsList.SetInstances(GetNewInstances(loopableRewardsList));
    return season;
}

void SeasonPassSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("questList", questList);
    fields("freeRewardsList", freeRewardsList);
    fields("premiumRewardsList", premiumRewardsList);
    fields("loopableRewardsList", loopableRewardsList);
}
