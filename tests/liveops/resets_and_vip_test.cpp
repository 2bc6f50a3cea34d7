#include <climits>

#include "liveops/resets/reset_steps.h"
#include "liveops/vip/vip_system_manager.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/liveops/double_speed.h"
#include "records/liveops/shop.h"
#include "records/liveops/vip.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "stats/rankable_variables_manager.h"

namespace {

using ResetsTest = MainModeTest;
using VipTest = MainModeTest;

TEST_F(ResetsTest, ANewDayRenewsWhatWasUsedBeforeItsEventIsRaised) {
    GetWallet().ClearResources();
    AddResource({kinds::goldKeys, 1});
    AddResource({kinds::kingKeys, 3});
    ShopSectionInstance& gear = *FindShopSection("gear");
    gear.dailyAdTries = Shared<PromoResourcesAdSO>().gemsAdTries = 0;
    gear.isOnCooldown = true;
    Shared<TimeAccelerationInstance>().remainingUses = GetPlayerData()->totalRouletteDaily = 0;
    VIPSystemManager::CalculateCurrentVIPLevel(20);
    GetPlayerData()->totalRouletteVip = 0;
    RankableVariablesManager::AddMinedTile(10);
    GetPlayerData()->dungeonInstancesList.back()->adCount = 2;

    Tracked listener;
    int usesWhenTold = 0;
    OnDailyReset().Add(listener, [&] { usesWhenTold = Shared<TimeAccelerationInstance>().remainingUses; });
    DailyReset();

    EXPECT_EQ(usesWhenTold, 6);
    EXPECT_EQ(GetOwned(kinds::bossKeys).amountInteger, 2);
    EXPECT_EQ(GetOwned(kinds::goldKeys).amountInteger, 2);
    EXPECT_EQ(GetOwned(kinds::kingKeys).amountInteger, 3);
    EXPECT_EQ(GetOwned(kinds::worldBossTickets).amountInteger, 2);
    EXPECT_EQ(GetPlayerData()->dungeonInstancesList.back()->adCount, 0);
    EXPECT_EQ(gear.dailyAdTries, 1);
    EXPECT_FALSE(gear.isOnCooldown);
    EXPECT_EQ(Shared<PromoResourcesAdSO>().gemsAdTries, 2);
    EXPECT_EQ(GetPlayerData()->totalRouletteDaily, 5);
    EXPECT_EQ(GetPlayerData()->totalRouletteVip, 2);
    EXPECT_EQ(Shared<RankableVariablesSO>().weeklyMinedTiles, 10);  // renewed only every week
}

TEST_F(ResetsTest, ThePrizesForPickaxesComeBackWithTheWeekAndNotWithTheDay) {
    auto& prize = *Shared<MineInstanceListSO>().GetUnique()->minePickaxeRewardInstanceListSO.GetUnique();
    prize.isCompleted = prize.isClaimed = true;
    DailyReset();
    EXPECT_TRUE(prize.isClaimed);
    WeelkyReset();
    EXPECT_FALSE(prize.isCompleted || prize.isClaimed);
}

TEST_F(ResetsTest, RankedCountersRiseUntilTheWeekEnds) {
    const auto& ranks = Shared<RankableVariablesSO>();
    RankableVariablesManager::AddPopulation(INT_MAX);
    RankableVariablesManager::AddPopulation(5);
    EXPECT_EQ(ranks.weeklyPopsObtained, INT_MAX);
    // Damage far beyond the range of a float, and a zero that has an exponent.
    for (const IdleNumber damage : {IdleNumber{2, 20}, {2.5f, 20}, {900, 19}, {0, 30}}) {
        RankableVariablesManager::SetWorldBossRecordDmg(damage);
    }
    EXPECT_EQ(ranks.worldBossRecordDmg.CompareTo({2.5f, 20}), 0);

    WeelkyReset();
    RankableVariablesManager::AddPopulation(3);
    RankableVariablesManager::SetWorldBossRecordDmg({7, 0});
    EXPECT_EQ(ranks.weeklyPopsObtained, 3);
    EXPECT_EQ(ranks.worldBossRecordDmg.ToString(), "7");
}

TEST_F(VipTest, MoneyBecomesExperienceAndALevel) {
    struct Case {
        float dollars;
        int experience, level;
    };
    for (const Case& expected : {Case{0.24f, 0, 0},
                                 {0.25f, 25, 0},
                                 {0.99f, 50, 1},
                                 {9.7f, 475, 2},
                                 {9.99f, 500, 3},
                                 {10.2f, 500, 3},
                                 {10.745f, 525, 3},
                                 {5000, 250000, 10}}) {
        VIPSystemManager::CalculateCurrentVIPLevel(expected.dollars);
        EXPECT_EQ(GetVipExperience(), expected.experience) << expected.dollars;
        EXPECT_EQ(GetVipLevel().numericLevelRepresentation, expected.level) << expected.dollars;
    }
}

TEST_F(VipTest, ANewLevelAddsItsSpinsButARunsFirstCalculationDoesNot) {
    PlayerGameplayDataInstance& player = *GetPlayerData();
    player.VIPLevelInstance = nullptr;
    VIPSystemManager::CalculateCurrentVIPLevel(20);  // 2 spins a day
    VIPSystemManager::CalculateCurrentVIPLevel(21);
    EXPECT_EQ(player.totalRouletteVip, 0);
    VIPSystemManager::CalculateCurrentVIPLevel(1000);  // 5 spins a day
    EXPECT_EQ(player.totalRouletteVip, 3);
}

TEST_F(VipTest, TheLevelsAreInTheirOrder) {
    const std::vector<VIPLevelSO*> levels = AllAssets<VIPLevelSO>();
    for (int i = 0; i < std::ssize(levels); ++i) {
        EXPECT_EQ(levels[i]->numericLevelRepresentation, i);
        EXPECT_TRUE(i == 0 || levels[i]->maxExperience > levels[i - 1]->maxExperience) << i;
    }
}

}  // namespace
