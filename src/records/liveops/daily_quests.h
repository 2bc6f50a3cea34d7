#pragma once

#include "records/new_instances.h"
#include "records/player/resources.h"

class DailyQuestInstance;
class UnlockeableSlotSO;

enum class DailyQuestType {
    None,
    Clear_Stages,
    Clear_Boss_Rush,
    Clear_Gold_Rush,
    Clear_Zombie_King,
    Clear_Special_Ops,
    Complete_Daily_Quests,
    Defeat_Enemies,
    Summon_Items,
    Watch_Ads
};
EnumNames NamesOf(DailyQuestType);

// What a daily quest counts, and how the list describes it.
class DailyQuestTypeSO : public Asset {
public:
    std::string questDescription = "Defeat 100 Enemies";
    DailyQuestType questType = DailyQuestType::None;

    void Fields(FieldList& fields) override;
};

class DailyQuestSO : public ModelSO<DailyQuestInstance> {
public:
    DailyQuestTypeSO* dailyQuestType = nullptr;
    int targetAmount = 1;
    bool isBonusDaily = false;                     // claimed with a video
    std::vector<Specification> rewards;            // only the first is paid
    UnlockeableSlotSO* unlockingSlotSO = nullptr;  // until it opens, the quest counts but is not listed

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class DailyQuestInstance : public Instance<DailyQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;

    DailyQuestType QuestType() const { return GetModel()->dailyQuestType->questType; }
    const Specification& RewardSpecification() const { return GetModel()->rewards.front(); }
    void SetCurrentAmount(int amount);  // stops at the target and completes the quest there
};

// Today's quests. The daily reset replaces these records, so other code should keep only a quest's ID.
class DailyQuestInstanceListSO : public InstanceListSO<DailyQuestInstance> {};
