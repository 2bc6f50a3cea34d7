#pragma once

#include "engine/objects/object.h"
#include "liveops/rewards/claims.h"
#include "records/liveops/progression_rewards.h"

// The reward track: prizes for places in the campaign, and the flag beside the stage's name that leads there.
//
//     OpenScreen("Reward track");  // or with a hero's ID: opens where he is won
class ProgressionRewardsManager : public Component {
public:
    Event<> OnChanged;

    void Start() override { StartRoutine(ListenToTheFight()); }

    static ClaimState GetState(const ProgressionRewardsLootInstance& loot);
    // Pays a reward that the player's best position has reached, once.
    void GiveReward(const std::string& id);

private:
    Routine ListenToTheFight();
    void AddFlag(Object& place);
    void CheckPanelsForNotifications();
};

void BuildRewardTrack();
