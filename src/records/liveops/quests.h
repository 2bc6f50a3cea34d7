#pragma once

#include "records/new_instances.h"

class DailyQuestInstance;
class GameplayQuestInstance;

// A mission of the long chain that leads through the game.
class GameplayQuestSO : public ModelSO<GameplayQuestInstance> {
public:
    int targetAmount = 1;
    void Fields(FieldList& fields) override;
};

class GameplayQuestInstance : public Instance<GameplayQuestSO> {
public:
    int questIndex = 1;  // its place in the chain, from 1
    int currentAmount = 0;
    bool IsCompleted = false, IsClaimed = false;

    // Reaching the target completes the quest; a lower amount does not undo that.
    void SetCurrentAmount(int amount);
};

class QuestConfiguration {
public:
    std::vector<std::shared_ptr<GameplayQuestInstance>> instances;

    // The first that is not claimed. When all are, the last begins again. None without quests.
    std::shared_ptr<GameplayQuestInstance> GetCurrentQuest();
};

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
