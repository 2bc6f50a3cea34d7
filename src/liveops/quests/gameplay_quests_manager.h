#pragma once

#include <memory>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class GameplayQuestInstance;
class GameplayQuestTypeSO;
class ResourceAmount;

// The chain of missions. One is current; claiming it pays its reward and starts the next. The evaluators
// (quest_evaluators.h) measure progress. The three events for other rooms are in records/liveops/quests.h.
class GameplayQuestsManager : public Component {
public:
    std::shared_ptr<GameplayQuestInstance> currentGameplayQuestInstance;
    Event<> OnRefreshed;                        // the mission has made progress, or a new one has begun
    Event<const ResourceAmount&> OnRewardPaid;  // lets the reward's icons fly

    void Wake() override { SetupCurrentQuest(); }

    // Adds to every unclaimed mission of this type, even if its turn has not come yet.
    void CountQuests(const GameplayQuestTypeSO* type, int amount);
    void Refresh();

    // Called when the player presses the bar. Claims a completed mission, if missions are switched on.
    void TryClaimCurrentQuest();
    static bool IsSwitchedOn();
    // Does not check whether the mission is completed.
    void ClaimQuest(GameplayQuestInstance& quest);
    void SetupCurrentQuest();

private:
    void ResetEnemiesDefeated(const GameplayQuestTypeSO* type);
    Routine TryForceSaveAll();

    RoutineHandle SaveAllCoroutine;
};

// Builds the manager, its evaluators and the bar below the fight.
void BuildMissions();
// Returns whether an open page covers the mission bar.
bool IsMissionBarCovered();
