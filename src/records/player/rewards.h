#pragma once

#include "records/player/resources.h"

// What the player is about to get: any number of lines, paid by RewardsManager.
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
    void ClaimRewards() const;  // at once, by the RewardsManager, whose file holds this
    RewardData Clone() const { return *this; }
    IdleNumber GetTotalSum() const;  // of the big numbers; integers are not counted
};
