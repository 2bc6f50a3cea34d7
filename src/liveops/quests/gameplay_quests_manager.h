#pragma once

#include <memory>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class GameplayQuestInstance;
class GameplayQuestTypeSO;
class ResourceAmount;

// The chain of missions: one is current, and claiming it pays and leads to the next. How far each has come is
// told by the evaluators (quest_evaluators.h); the three events that other rooms hear stand beside the
// record.
class GameplayQuestsManager : public Component {
public:
    std::shared_ptr<GameplayQuestInstance> currentGameplayQuestInstance;
    Event<> OnRefreshed;                        // the current mission has changed, or is another one
    Event<const ResourceAmount&> OnRewardPaid;  // for the icons that fly

    void Wake() override { SetupCurrentQuest(); }

    // Adds to every open mission of this type, also to those whose turn is still to come.
    void CountQuests(const GameplayQuestTypeSO* type, int amount);
    void Refresh();

    // What the player's press does: only a completed mission, and only while missions are switched on.
    void TryClaimCurrentQuest();
    static bool IsSwitchedOn();
    // Does not ask whether it is completed.
    void ClaimQuest(GameplayQuestInstance& quest);
    void SetupCurrentQuest();

private:
    void ResetEnemiesDefeated(const GameplayQuestTypeSO* type);
    Routine TryForceSaveAll();

    RoutineHandle SaveAllCoroutine;
};

// The manager, its evaluators and the bar under the fight.
void BuildMissions();
// An open page needs the place of that bar.
bool IsMissionBarCovered();
