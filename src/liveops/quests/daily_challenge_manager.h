#pragma once

#include "liveops/quests/daily_challenge_quests_manager.h"
#include "rewards/reward.h"

// The challenge of a player's first days: each daily reset opens another day of quests, every claimed quest
// gives a point, and points lead to milestones. Once all milestones are claimed, the challenge leaves the
// main screen for good.
class DailyChallengeManager : public Component {
public:
    explicit DailyChallengeManager(DailyChallengeQuestsManager& quests) : quests(quests) {}

    DailyChallengeQuestsManager& quests;
    Event<> OnClaimedReward;

    void Start() override;

    static bool IsDailyChallengeUnlocked();
    // Returns the name of a day's red dot. The first day is 0.
    static std::string NameDayBadge(int day);
    static std::vector<Reward> ListPrizes(const DailyChallengeRewardSO& milestone);

    void OpenFirstDay();
    // Pays a milestone that the player has reached, once. The first milestone is 0.
    void ClaimReward(int index);

private:
    void SumQuestCompleted();
    void Refresh();
    Routine Watch();
};

void BuildDailyChallenge();
