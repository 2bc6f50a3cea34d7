#pragma once

#include "engine/objects/object.h"
#include "records/liveops/daily_challenge.h"

// Counts and pays the quests of the daily challenge. Quests make progress even before their day opens.
class DailyChallengeQuestsManager : public Component {
public:
    Event<> OnClaimedQuest;
    Event<> OnChanged;

    void Wake() override { InitializeQuestCounters(); }
    void Start() override { StartRoutine(ListenToTheFight()); }

    void UpdateQuestCounters(DailyChallengeQuestType type, int value);
    // Pays a completed quest of an open day, once.
    void ClaimUnit(std::string id);

private:
    void InitializeQuestCounters();
    Routine ListenToTheFight();
    void CountSummon(const ShopSectionSO& section, int cards);
    void CheckInstancesLevelQuest();
    void CheckSpecialOpsLevels();
    void CheckLevelsReached();
};
