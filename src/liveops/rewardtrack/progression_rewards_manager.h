#pragma once

#include "engine/objects/object.h"
#include "records/liveops/progression_rewards.h"
#include "rewards/claims.h"
#include "rewards/reward.h"

// The reward track: prizes for places in the campaign, and the flag beside the stage's name that opens it.
//
//     OpenScreen("Reward track");  // or with a hero's ID, to open it at the reward that unlocks him
class ProgressionRewardsManager : public Component {
public:
    Event<> OnChanged;

    void Start() override { StartRoutine(ListenToTheFight()); }

    static ClaimState GetState(const ProgressionRewardsLootInstance& loot);
    static std::vector<Reward> ListPrizes(const ProgressionRewardsLootSO& loot);
    // Pays a reward once, if the player's best position has reached it.
    void GiveReward(const std::string& id);

private:
    Routine ListenToTheFight();
    void AddFlag(Object& place);
    void CheckPanelsForNotifications();
};

void BuildRewardTrack();
