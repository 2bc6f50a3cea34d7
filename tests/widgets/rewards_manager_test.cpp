#include "widgets/unused/rewards_manager.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "platform/log.h"
#include "play_on.h"
#include "player/resources_manager.h"

namespace {

struct RewardsTest : testing::Test {
    ResourceConfigurationSO *gold = nullptr, *gems = nullptr;
    RewardsManager* rewards = nullptr;
    RewardData reward;

    void SetUp() override {
        LoadContent({{"resources.json", R"({"ResourceConfigurationSO": {
            "gold": {"resourceName": "Gold", "resourceIcon": "icons/coin", "resourceType": "isIdleNumber"},
            "gems": {"resourceName": "Gems", "resourceIcon": "icons/gem"}}})"}});
        gold = FindAsset<ResourceConfigurationSO>("gold");
        gems = FindAsset<ResourceConfigurationSO>("gems");
        Create("Managers", nullptr, [&](Object& object) {
            object.Add<ResourcesManager>();
            object.Add<RewardsOriginManager>();
            object.Add<RewardsEndManager>();
        });
        Create("Rewards", nullptr, [&](Object& object) {
            object.Add<ResourcesRewardExecutor>();
            rewards = &object.Add<RewardsManager>();
        });
        reward.AddReward(Specification{gold, {500, 0}, 0});
        reward.AddReward(Specification{gems, {}, 20});
    }
    void TearDown() override {
        UnloadEverything();
        StepFrame(0);
    }
    std::string Held() const {
        return ResourcesManager::Wallet().Find(gold)->ToString() + " " +
               ResourcesManager::Wallet().Find(gems)->ToString();
    }
    // Gold flies from its counter and back to it; gems have no counter.
    void ShowWhereGoldFlies() {
        CreateTravelers();
        Object& canvas = CreateCanvas("Counter", 0);
        Create("Gold", &canvas, [&](Object& object) {
            object.Add<Box>().SetPlace(At(0, 0, 50, 50));
            auto& origin = object.Add<RewardsOrigin>();
            origin._resourceConfiguration = gold;
            origin._travellerOrigin = &object.Add<SimpleTravelerOrigin>();
            auto& end = object.Add<RewardsEnd>();
            end._resourceConfiguration = gold;
            end._travellerEnd = &object.Add<SimpleTravelerEnd>();
        });
        StepFrame(0.02f);
    }
};

TEST_F(RewardsTest, PaysLineByLineAndLogsWhatCannotBePaid) {
    reward.AddReward(Specification{});
    const int errors = CountLoggedErrors();
    rewards->ClaimReward(reward);
    EXPECT_EQ(Held(), "500 20");
    EXPECT_EQ(CountLoggedErrors(), errors + 1);
    EXPECT_EQ(reward.GetTotalSum().ToString(), "500");
}

TEST_F(RewardsTest, WhatFliesIsPaidWhenItArrives) {
    ShowWhereGoldFlies();
    rewards->ClaimRewardWithTravellers(reward);
    EXPECT_EQ(Held(), "0 20");
    PlayOn(4);
    EXPECT_EQ(Held(), "500 20");
}

TEST_F(RewardsTest, TheFirstIconsAreCreatedWhenTheyFlyAndStartAtTheirOrigin) {
    ShowWhereGoldFlies();
    auto& icons = *Singleton<GUITravelersManager>::get();
    EXPECT_TRUE(icons.GetObject().GetChildren().empty());
    rewards->ClaimRewardWithTravellers(reward);
    for (int frame = 0; frame < 3; ++frame) {
        StepFrame(0.02f);
        int flying = 0;
        for (const GUITravellerController* icon : icons.pooledTravelers) {
            if (!icon->IsActive()) continue;
            ++flying;
            const Vec2 way = icon->GetObject().GetWorldPosition().Flat() - Vec2{25, 25};
            EXPECT_LE(std::max(std::abs(way.x), std::abs(way.y)), icons.spawningRadius);
        }
        EXPECT_EQ(flying, icons.totalCoins);
    }
}

// Windows and counters come and go while icons fly.
TEST_F(RewardsTest, EveryLineIsPaidOnceAndNoIconStaysBehind) {
    SeedRandom(1);
    Object& icons = CreateTravelers();
    Object& canvas = CreateCanvas("Windows", 0);
    std::vector<Ref<Object>> windows;
    int owed = 0;
    for (int i = 0; i < 500; ++i) {
        windows.push_back(Create("Window", &canvas, [&](Object& object) {
            object.Add<Box>();
            if (RandomInt(0, 2) == 0) {
                auto& origin = object.Add<RewardsOrigin>();
                origin._resourceConfiguration = gems;
                origin._travellerOrigin = &object.Add<SimpleTravelerOrigin>();
            } else {
                auto& end = object.Add<RewardsEnd>();
                end._resourceConfiguration = gems;
                end._travellerEnd = &object.Add<SimpleTravelerEnd>();
            }
        }));
        const int amount = RandomInt(1, 10);
        owed += amount;
        rewards->ClaimRewardWithTravellers(RewardData(Specification{gems, {}, amount}));
        for (int frames = RandomInt(0, 20); frames > 0; --frames) StepFrame(0.02f);
        for (int closed = 0; closed < 2; ++closed) {
            Ref<Object>& window = windows[RandomInt(0, static_cast<int>(windows.size()))];
            if (window) Destroy(*window);
        }
    }
    PlayOn(2);
    EXPECT_EQ(Held(), "0 " + std::to_string(owed));
    for (const GUITravellerController* icon : icons.Get<GUITravelersManager>()->pooledTravelers) {
        EXPECT_FALSE(icon->GetObject().IsActiveItself());
    }
}

TEST_F(RewardsTest, NothingInTheAirIsLostWhenTheSceneCloses) {
    ShowWhereGoldFlies();
    rewards->ClaimRewardWithTravellers(reward);
    UnloadEverything();
    EXPECT_EQ(Held(), "500 20");
}

}  // namespace
