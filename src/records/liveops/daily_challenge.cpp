#include "records/liveops/daily_challenge.h"

const AssetClasses<DailyChallengeQuestSO, DailyChallengeDaySO, DailyChallengeRewardSO, DailyChallengeSO,
                   DailyChallengeInstanceCollection>
    challengeClasses;

void DailyChallengeQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
}

std::shared_ptr<DailyChallengeDayInstance> DailyChallengeDaySO::GetInstance() {
    auto day = std::make_shared<DailyChallengeDayInstance>();
    day->quests.SetInstances(GetNewInstances(quests));
    return day;
}

void DailyChallengeDaySO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("quests", quests);
}

std::shared_ptr<DailyChallengeInstance> DailyChallengeSO::GetInstance() {
    auto challenge = std::make_shared<DailyChallengeInstance>();
    challenge->dayInstances.SetInstances(GetNewInstances(days));
    challenge->rewardInstances.SetInstances(GetNewInstances(rewards));
    return challenge;
}

void DailyChallengeSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("days", days);
    fields("rewards", rewards);
}
