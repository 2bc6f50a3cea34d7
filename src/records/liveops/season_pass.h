#pragma once

#include "records/new_instances.h"

class SeasonPassInstance;
class SeasonPassLoopableRewardInstance;
class SeasonPassQuestInstance;
class SeasonPassRewardInstance;

class SeasonPassQuestSO : public ModelSO<SeasonPassQuestInstance> {
public:
    int targetAmount = 1;
    void Fields(FieldList& fields) override;
};
class SeasonPassQuestInstance : public Instance<SeasonPassQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;

    void SetCurrentAmount(int amount);  // completes the quest at its target, and counts on
};

class SeasonPassRewardSO : public ModelSO<SeasonPassRewardInstance> {};
class SeasonPassRewardInstance : public Instance<SeasonPassRewardSO> {
public:
    bool isClaimable = false, isClaimed = false;
};

// The chest that comes again and again after the last level.
class SeasonPassLoopableRewardSO : public ModelSO<SeasonPassLoopableRewardInstance> {};
class SeasonPassLoopableRewardInstance : public Instance<SeasonPassLoopableRewardSO> {
public:
    int totalCurrencyStored = 0, totalRewardsGiven = 0;
    bool isCompleted = false, isClaimed = false;
};

class SeasonPassQuestListSO : public CollectionSO<std::shared_ptr<SeasonPassQuestInstance>> {};
class SeasonPassRewardListSO : public CollectionSO<std::shared_ptr<SeasonPassRewardInstance>> {};
class SeasonPassLoopableRewardListSO
    : public CollectionSO<std::shared_ptr<SeasonPassLoopableRewardInstance>> {};

class SeasonPassSO : public ModelSO<SeasonPassInstance> {
public:
    std::vector<SeasonPassQuestSO*> questList;
    std::vector<SeasonPassRewardSO*> freeRewardsList, premiumRewardsList;  // entry 0 is for level 1
    std::vector<SeasonPassLoopableRewardSO*> loopableRewardsList;

    std::shared_ptr<SeasonPassInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class SeasonPassInstance : public Instance<SeasonPassSO> {
public:
    bool playerHasPremium = false;
    std::string seasonPassLimitDate = "NULL";  // until the season's end is known
    SeasonPassQuestListSO QuestList;
    SeasonPassRewardListSO FreeRewardsList, PremiumRewardsList;
    SeasonPassLoopableRewardListSO LoopableRewardsList;
};
class SeasonPassInstanceListSO : public InstanceListSO<SeasonPassInstance> {};
