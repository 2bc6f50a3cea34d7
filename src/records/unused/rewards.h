#pragma once

#include "records/player/resources.h"

// Rewards that the player is about to get, paid by `RewardsManager`. No feature uses this yet: `Give`
// (rewards/reward.h) pays what players earn.
class RewardData {
public:
    std::vector<Specification> rewardsToClaim;

    RewardData() = default;
    explicit RewardData(const Specification& line) : rewardsToClaim{line} {}
    explicit RewardData(const ResourceAmount& amount) : RewardData(amount.ToSpecification()) {}

    void AddReward(const Specification& line) { rewardsToClaim.push_back(line); }
    void AddReward(const std::vector<Specification>& lines);
    void AddReward(const RewardData& other) { AddReward(other.rewardsToClaim); }

    bool HasRewards() const { return !rewardsToClaim.empty(); }
    void ClearRewards() { rewardsToClaim.clear(); }
    void ClaimRewards() const;  // pays them immediately; in widgets/unused/rewards_manager.cpp
    RewardData Clone() const { return *this; }
    IdleNumber GetTotalSum() const;  // adds up only the big numbers, not the integers
};
