#include <algorithm>

#include "engine/interface/controls.h"
#include "liveops/rewardtrack/progression_rewards_manager.h"
#include "main_mode.h"
#include "records/characters/characters.h"
#include "records/player/resource_kinds.h"
#include "widgets/simple_panel.h"

namespace {

using RewardTrackTest = MainModeTest;

TEST_F(RewardTrackTest, TheTrackPaysOnceAndOnlyForStagesThatWereReached) {
    auto& track = *Singleton<ProgressionRewardsManager>::get();
    Reach(8, 1);
    for (const char* id : {"normal_8", "normal_8", "hard_2"}) track.GiveReward(id);
    EXPECT_EQ(Owned(kinds::gems),
              FindAsset<ProgressionRewardsLootSO>("normal_8")->rewardResource.specificationNumberInteger);
    for (const auto& hero : GetPlayerData()->charactersList) {
        EXPECT_EQ(hero->IsUnlocked, hero->GetModel()->ID == "bison" || hero->GetModel()->defaultUnlocked);
    }
}

TEST_F(RewardTrackTest, TheTrackOpensAtAForgottenReward) {
    GetPlayerData()->maxGlobalLevelProgression.currentLevelDifficulty =
        FindAsset<GlobalLevelDifficultySO>("extreme");
    for (const auto& loot : GetPlayerData()->ProgressionRewardsLootInstancesList)
        loot->isClaimed = loot->GetModel()->ID != "normal_5";
    OpenScreen("Reward track");
    PlayOn(1);
    const Object* claim = FindControl("normal_5/Claim");
    ASSERT_TRUE(claim);
    EXPECT_EQ(std::ranges::count(ListControls(), claim, &Control::object), 1) << "out of sight";
}

}  // namespace
