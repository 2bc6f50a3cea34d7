#include "records/unused/rewards.h"

void RewardData::AddReward(const std::vector<Specification>& lines) {
    const std::vector<Specification> added = lines;  // `lines` may be `rewardsToClaim` itself
    rewardsToClaim.insert(rewardsToClaim.end(), added.begin(), added.end());
}

IdleNumber RewardData::GetTotalSum() const {
    IdleNumber sum;
    for (const Specification& line : rewardsToClaim) sum = sum + line.specificationNumberIdleNumber;
    return sum;
}
