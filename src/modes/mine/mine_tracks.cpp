#include "modes/mine/mine_tracks.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/services/analytics.h"
#include "player/feature_lock.h"
#include "records/liveops/calendars.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"

namespace {

// Returns the index of the first unclaimed milestone, or the list's length if all are claimed.
template <class Milestones>
std::size_t FindUnclaimed(const Milestones& track) {
    const auto& milestones = track.GetItems();
    return std::ranges::find_if(milestones, [](const auto& one) { return !one->isClaimed; }) -
           milestones.begin();
}

template <class Milestones>
auto* GetUnclaimed(const Milestones& track) {
    const std::size_t place = FindUnclaimed(track);
    return place < track.GetItems().size() ? track.GetItems()[place].get() : nullptr;
}

}  // namespace

void MineTrack::Claim() {
    if (!IsClaimable()) return;
    const Reward reward = GetReward(*GetPrize());
    MarkClaimed();
    if (const auto paid = Give(reward)) OnResourcePaid.Raise(*paid);
    PlayRewardAudio();
    RefreshReward();
    ForceSaveAll();
}

void MineTrack::RefreshReward() {
    ChooseCurrent();
    SetBadge(badge, IsClaimable() && !FeatureLock{.remoteSwitch = "Mine"}.IsSwitchedOff());
    OnChanged.Raise();
}

Reward MineTrack::GetReward(const MinePrize& prize) {
    if (prize.IsIdleGoldReward()) return HoursOfGold{prize.hoursQuantity};
    if (prize.IsChestReward())
        return RandomCards{prize.summonQuantity, GetMine().GetModel()->permittedShopInstances};
    if (prize.IsPromotionManualReward()) return Manuals{prize.promotionManualQuantity};
    return ResourceAmount(prize.reward);
}

// --- By depth ---

MineDepthRewardInstance* MineDepthRewardManager::GetCurrentRewardInstance() const {
    return GetUnclaimed(GetMine().mineDepthRewardInstanceListSO);
}

const MinePrize* MineDepthRewardManager::GetPrize() const {
    const MineDepthRewardInstance* current = GetCurrentRewardInstance();
    return current ? &current->GetModel()->prize : nullptr;
}

bool MineDepthRewardManager::IsClaimable() const {
    return GetPrize() && GetCurrentRewardInstance()->isCompleted;
}

void MineDepthRewardManager::MarkClaimed() {
    MineDepthRewardInstance& current = *GetCurrentRewardInstance();
    current.isClaimed = true;
    SendDesignEvent(fmt::format("MINE:MINE_REWARD_{:06}", current.GetModel()->depth));
}

void MineDepthRewardManager::ChooseCurrent() {
    MineDepthRewardInstance* current = GetCurrentRewardInstance();
    if (current && GetMine().mineMaxDepth >= current->GetModel()->depth) current->isCompleted = true;
}

// --- By tools ---

void MinePickaxeRewardManager::Wake() {
    OnWeeklyReset().Add(*this, [this] { RefreshReward(); });
}

MinePickaxeRewardInstance* MinePickaxeRewardManager::GetCurrentRewardInstance() const {
    return GetUnclaimed(GetMine().minePickaxeRewardInstanceListSO);
}

const MinePrize* MinePickaxeRewardManager::GetPrize() const {
    const MinePickaxeRewardInstance* current = GetCurrentRewardInstance();
    return current ? &current->GetModel()->prize : nullptr;
}

bool MinePickaxeRewardManager::IsClaimable() const {
    return GetPrize() && GetCurrentRewardInstance()->isCompleted;
}

void MinePickaxeRewardManager::AddSteps(int steps) {
    if (MinePickaxeRewardInstance* current = GetCurrentRewardInstance()) current->AddStep(steps);
    RefreshReward();
}

void MinePickaxeRewardManager::MarkClaimed() {
    SendDesignEvent(
        fmt::format("MINE:MINE_PICKAXE_REWARD_{}", FindUnclaimed(GetMine().minePickaxeRewardInstanceListSO)));
    MinePickaxeRewardInstance& claimed = *GetCurrentRewardInstance();
    const int carry = claimed.currentValue - claimed.GetModel()->targetAmount;
    claimed.isClaimed = true;
    ChooseCurrent();
    if (MinePickaxeRewardInstance* next = GetCurrentRewardInstance(); next && carry > 0) next->AddStep(carry);
}

void MinePickaxeRewardManager::ChooseCurrent() {
    if (GetCurrentRewardInstance()) return;
    for (const auto& milestone : GetMine().minePickaxeRewardInstanceListSO.GetItems()) {
        if (milestone->GetModel() == GetMine().GetModel()->lastGemsReward) milestone->Reset();
    }
}
