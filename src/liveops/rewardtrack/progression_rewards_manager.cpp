#include "liveops/rewardtrack/progression_rewards_manager.h"

#include <algorithm>

#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "player/unlocking_manager.h"
#include "records/player/player.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

bool IsSwitchedOff() { return FeatureLock{.remoteSwitch = "ProgressionRewards"}.IsSwitchedOff(); }

void OpenTrack() { IsSwitchedOff() ? ShowNotice(underMaintenance) : OpenScreen("Reward track"); }

}  // namespace

Routine ProgressionRewardsManager::ListenToTheFight() {
    co_await Until([] { return Singleton<GlobalLevelManager>::get() && GetPlayerData(); });
    Singleton<GlobalLevelManager>::get()->OnBossClearedAndStageStarted.Add(
        *this, &ProgressionRewardsManager::CheckPanelsForNotifications);
    if (auto* strip = Singleton<GlobalLevelTimelineUIManager>::get())
        AddFlag(*strip->buttonProgressionrewards);
    CheckPanelsForNotifications();
}

void ProgressionRewardsManager::AddFlag(Object& place) {
    Button& flag = AddBareButton(place, "Reward track", Fill());
    AddTouchArea(flag, Fill(-12));  // down to the words "FIGHT THE BOSS"
    AddImage(flag, Fill(4), "icons/flag");
    AddNamedBadge(flag, "Reward track", 30);
    flag.OnClick.Add(*this, OpenTrack);
}

ClaimState ProgressionRewardsManager::GetState(const ProgressionRewardsLootInstance& loot) {
    return FindClaimState(UnlockingManager::CheckIfUnlock(loot.GetModel()->RewardPanelProgression),
                          loot.isClaimed);
}

std::vector<Reward> ProgressionRewardsManager::ListPrizes(const ProgressionRewardsLootSO& loot) {
    std::vector<Reward> prizes;
    if (loot.rewardCharacter) prizes.push_back(NewHero{loot.rewardCharacter});
    if (loot.rewardResource.specificationResource) prizes.push_back(ResourceAmount(loot.rewardResource));
    if (loot.CountCards() > 0) prizes.push_back(RandomCards{loot.CountCards()});
    if (loot.CountManuals() > 0) prizes.push_back(Manuals{loot.CountManuals()});
    return prizes;
}

void ProgressionRewardsManager::GiveReward(const std::string& id) {
    for (const auto& loot : GetPlayerData()->ProgressionRewardsLootInstancesList) {
        if (loot->GetModel()->ID != id) continue;
        Claim(GetState(*loot) == ClaimState::Ready, loot->isClaimed,
              [&] { std::ranges::for_each(ListPrizes(*loot->GetModel()), Give); });
    }
    CheckPanelsForNotifications();
}

void ProgressionRewardsManager::CheckPanelsForNotifications() {
    const auto isReady = [](const auto& loot) { return GetState(*loot) == ClaimState::Ready; };
    SetBadge("Reward track",
             !IsSwitchedOff() &&
                 std::ranges::any_of(GetPlayerData()->ProgressionRewardsLootInstancesList, isReady));
    OnChanged.Raise();
}

void BuildRewardTrack() { CreateManager<ProgressionRewardsManager>("Progression rewards"); }
