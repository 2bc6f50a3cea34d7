#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class GameplayQuestInstance;
class GameplayQuestsManager;
class ShopSectionInstance;

// Measures the progress of missions. Some kinds are judged by a total that another feature keeps, and only
// while such a mission is current. Others are counted as things happen. A new kind needs a class in
// records/liveops/quest_types.h, and a function and a line in quest_evaluators.cpp.
class QuestEvaluators : public Component {
public:
    explicit QuestEvaluators(GameplayQuestsManager& manager) : manager(manager) {}

    void Start() override;

private:
    Routine ListenToTheFight();

    template <class Kind>
    using Evaluator = void (*)(GameplayQuestInstance& quest, const Kind& type);
    // Judges the current mission now, whenever a new one begins, and whenever a trigger is raised.
    template <class Kind, class... Events>
    void Judge(Evaluator<Kind> evaluator, Events&... triggers);
    template <class Kind>
    void CheckQuest(Evaluator<Kind> evaluator);

    void QuestEvaluatorDefeatEnemies();
    void QuestEvaluatorSummon(const ShopSectionInstance& section, int cards);
    void QuestEvaluatorTryLevel();

    GameplayQuestsManager& manager;
};
