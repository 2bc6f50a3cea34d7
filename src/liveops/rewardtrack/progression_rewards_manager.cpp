#include "liveops/rewardtrack/progression_rewards_manager.h"

#include <algorithm>

#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "characters/player_character_gear_manager.h"
#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/player/player.h"
#include "rewards/reward.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

void Pay(const ProgressionRewardsLootSO& loot) {
    if (loot.rewardCharacter) GetNewCharacter(loot.rewardCharacter);
    if (loot.rewardResource.specificationResource) AddResource(ResourceAmount(loot.rewardResource));
    if (loot.CountCards() > 0) Give(RandomCards{loot.CountCards()});
    if (loot.CountManuals() > 0) Give(Manuals{loot.CountManuals()});
}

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
    AddImage(flag, Fill(4), "icons/flag");
    AddNamedBadge(flag, "Reward track", 30);
    flag.OnClick.Add(*this, OpenTrack);
}

ClaimState ProgressionRewardsManager::GetState(const ProgressionRewardsLootInstance& loot) {
    return FindClaimState(UnlockingManager::CheckIfUnlock(loot.GetModel()->RewardPanelProgression),
                          loot.isClaimed);
}

void ProgressionRewardsManager::GiveReward(const std::string& id) {
    for (const auto& loot : GetPlayerData()->ProgressionRewardsLootInstancesList) {
        if (loot->GetModel()->ID != id) continue;
        Claim(GetState(*loot) == ClaimState::Ready, loot->isClaimed, [&] { Pay(*loot->GetModel()); });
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
