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

    // Returns the first mission that is not claimed. Once all are claimed, the last one starts again. Null if
    // there are none.
    std::shared_ptr<GameplayQuestInstance> GetCurrentQuest();
    std::vector<std::shared_ptr<GameplayQuestInstance>> GetAllQuestsCompatibleAndNotClaimed(
        const GameplayQuestTypeSO* type) const;
    // The record of the mission with this ID, or null.
    GameplayQuestInstance* Find(std::string_view id) const;
};

// The player's current mission; null while there is no player.
GameplayQuestInstance* GetCurrentQuest();

Event<>& OnQuestClaimed();    // raised when a reward has been paid; the bar still shows its mission
Event<>& OnNewQuestSetted();  // raised after `OnQuestClaimed`, when the bar shows the next mission
Event<>& OnQuestCompleted();  // raised each time the bar is redrawn while its mission waits to be claimed
