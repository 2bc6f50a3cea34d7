#pragma once

#include "records/new_instances.h"

class DailyChallengeDayInstance;
class DailyChallengeInstance;
class DailyChallengeQuestInstance;
class DailyChallengeRewardInstance;

class DailyChallengeQuestSO : public ModelSO<DailyChallengeQuestInstance> {
public:
    int targetAmount = 1;
    void Fields(FieldList& fields) override;
};
class DailyChallengeQuestInstance : public Instance<DailyChallengeQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;
};
class DailyChallengeQuestInstanceCollection
    : public CollectionSO<std::shared_ptr<DailyChallengeQuestInstance>> {};

class DailyChallengeDaySO : public ModelSO<DailyChallengeDayInstance> {
public:
    std::vector<DailyChallengeQuestSO*> quests;
    std::shared_ptr<DailyChallengeDayInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class DailyChallengeDayInstance : public Instance<DailyChallengeDaySO> {
public:
    DailyChallengeQuestInstanceCollection quests;
    bool isUnlocked = false;
};
class DailyChallengeDayInstanceCollection : public CollectionSO<std::shared_ptr<DailyChallengeDayInstance>> {
};

class DailyChallengeRewardSO : public ModelSO<DailyChallengeRewardInstance> {};
class DailyChallengeRewardInstance : public Instance<DailyChallengeRewardSO> {
public:
    bool isCompleted = false, isClaimed = false;
};
class DailyChallengeRewardInstanceCollection
    : public CollectionSO<std::shared_ptr<DailyChallengeRewardInstance>> {};

// Quests over several days, with rewards for the sum of them.
class DailyChallengeSO : public ModelSO<DailyChallengeInstance> {
public:
    std::vector<DailyChallengeDaySO*> days;
    std::vector<DailyChallengeRewardSO*> rewards;
    std::shared_ptr<DailyChallengeInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class DailyChallengeInstance : public Instance<DailyChallengeSO> {
public:
    DailyChallengeDayInstanceCollection dayInstances;
    DailyChallengeRewardInstanceCollection rewardInstances;
    bool active = false;
    int totalQuestsCompleted = 0;
};
class DailyChallengeInstanceCollection : public InstanceListSO<DailyChallengeInstance> {};
