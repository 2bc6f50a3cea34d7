#pragma once

#include "liveops/quests/daily_challenge_quests_manager.h"
#include "records/cards/cards.h"

// The challenge of a player's first days: a day of quests opens with each daily reset, every claimed quest is
// a point, and points reach milestones. With the last of them it leaves the shelf for good.
class DailyChallengeManager : public Component {
public:
    explicit DailyChallengeManager(DailyChallengeQuestsManager& quests) : quests(quests) {}

    DailyChallengeQuestsManager& quests;
    Event<> OnClaimedReward;

    void Start() override;

    static bool IsDailyChallengeUnlocked();
    // The red dot of a day, from 0.
    static std::string NameDayBadge(int day);
    // The player's own cards of which the gift adds copies.
    static Cards ListGiftCards();

    void OpenFirstDay();
    // Pays a milestone that is reached, from 0, once.
    void ClaimReward(int index);

private:
    void SumQuestCompleted();
    void Refresh();
    Routine Watch();
};

void BuildDailyChallenge();
