#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class GameplayQuestInstance;
class GameplayQuestsManager;
class ShopSectionInstance;

// Decide how far missions have come. Some kinds are judged, from a total that another feature keeps, and only
// while such a mission is current; others are counted as things happen. A new kind is a class in
// records/liveops/quest_types.h, and a function and a line in this one's source file.
class QuestEvaluators : public Component {
public:
    explicit QuestEvaluators(GameplayQuestsManager& manager) : manager(manager) {}

    void Start() override;

private:
    Routine ListenToTheFight();

    template <class Kind>
    using Evaluator = void (*)(GameplayQuestInstance& quest, const Kind& type);
    // Judges now, for every new mission, and whenever one of `triggers` is raised.
    template <class Kind, class... Events>
    void Judge(Evaluator<Kind> evaluator, Events&... triggers);
    template <class Kind>
    void CheckQuest(Evaluator<Kind> evaluator);

    void QuestEvaluatorDefeatEnemies();
    void QuestEvaluatorSummon(const ShopSectionInstance& section, int cards);
    void QuestEvaluatorTryLevel();

    GameplayQuestsManager& manager;
};
