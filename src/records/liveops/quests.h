#pragma once

#include "records/battle/campaign.h"
#include "records/new_instances.h"
#include "records/player/resources.h"

class GameplayQuestInstance;
class GameplayQuestTypeSO;  // quest_types.h

// A mission of the long chain that leads through the game.
class GameplayQuestSO : public ModelSO<GameplayQuestInstance> {
public:
    GameplayQuestTypeSO* gameplayQuestType = nullptr;
    int targetAmount = 1;
    std::vector<Specification> rewards;  // only the first is paid

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class GameplayQuestInstance : public Instance<GameplayQuestSO> {
public:
    int questIndex = 1;  // its place in the chain, from 1
    int currentAmount = 0;
    bool IsCompleted = false, IsClaimed = false;

    GameplayQuestTypeSO* GameplayQuestType() const { return GetModel()->gameplayQuestType; }
    const Specification& RewardSpecification() const { return GetModel()->rewards.front(); }
    // Reaching the target completes the quest; a lower amount does not undo that.
    void SetCurrentAmount(int amount);
    void Reset();  // as if nothing had been counted
};

class QuestConfiguration {
public:
    std::vector<std::shared_ptr<GameplayQuestInstance>> instances;  // in the order of the content file

    // The first that is not claimed. When all are, the last begins again. None without quests.
    std::shared_ptr<GameplayQuestInstance> GetCurrentQuest();
    std::vector<std::shared_ptr<GameplayQuestInstance>> GetAllQuestsCompatibleAndNotClaimed(
        const GameplayQuestTypeSO* type) const;
    // The record of the mission with this ID, or none.
    GameplayQuestInstance* Find(std::string_view id) const;
};

// The player's mission of the moment; none before a save was loaded.
GameplayQuestInstance* GetCurrentQuest();

Event<>& OnQuestClaimed();    // its reward is paid; the bar still shows it
Event<>& OnNewQuestSetted();  // right behind that: the bar shows the next
Event<>& OnQuestCompleted();  // whenever the bar is redrawn while its mission waits to be claimed
