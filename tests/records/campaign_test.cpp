#include "records/battle/campaign.h"

#include <gtest/gtest.h>

namespace {

struct CampaignTest : testing::Test {
    GlobalLevelDifficultySO normal, hard;

    CampaignTest() {
        normal.ID = "normal";
        hard.ID = "hard";
        hard.difficultyTier = 2;
    }
    static GlobalLevelProgression At(GlobalLevelDifficultySO& difficulty, int round, int stage) {
        GlobalLevelProgression position;
        position.currentLevelDifficulty = &difficulty;
        position.currentRound = round;
        position.currentStage = stage;
        return position;
    }
};

TEST_F(CampaignTest, PositionsAreOrderedByTierThenRoundThenStage) {
    const GlobalLevelProgression ladder[] = {GlobalLevelProgression{}, At(normal, 1, 1),   At(normal, 1, 10),
                                             At(normal, 2, 1),         At(normal, 10, 10), At(hard, 1, 1)};
    for (int i = 0; i < 6; ++i) {
        for (int j = 0; j < 6; ++j) EXPECT_EQ(IsBeyond(ladder[i], ladder[j]), i > j) << i << " and " << j;
    }
    EXPECT_EQ(At(hard, 3, 7).GetCurrentDifficultyString(), "hard-3-7");
}

TEST_F(CampaignTest, ATargetCountsAsTriedOnceItsBossHasWon) {
    const GlobalLevelContext target = {&normal, 3, 5};
    GlobalLevelProgression position = At(normal, 3, 5);
    EXPECT_FALSE(target.IsLevelTriedOrPassed(position));
    position.canAdvanceWave = false;
    EXPECT_TRUE(target.IsLevelTriedOrPassed(position));
    EXPECT_FALSE(target.IsPassed(position));
    EXPECT_TRUE(target.IsPassed(At(normal, 3, 6)));
}

// The expected numbers are from the simulation that the campaign was tuned with.
TEST(CampaignPace, GrowthApproachesThatOfTheNextDifficultyWhichGoesOnFromThere) {
    CampaignPaceSO pace;
    pace.firstLives = {500, 700, 900, 1000, 1108, 1500, 2000, 2400, 2700, 2994};
    pace.growthByTier = {1.018, 1.010};
    struct Row {
        int tier, round, stage;
        double life, attack, gold;
    };
    for (const Row& row :
         {Row{1, 1, 1, 500, 12, 10}, Row{1, 1, 5, 1108, 16.5, 14.65}, Row{1, 1, 10, 2994, 24.55, 23.61},
          Row{1, 2, 1, 3046, 24.72, 23.8}, Row{1, 5, 10, 5587, 31.51, 31.85},
          Row{1, 10, 10, 10204, 40.1, 42.53}, Row{2, 10, 10, 27603, 59.7, 68.57}}) {
        const auto stage = pace.GetStages(row.tier)[(row.round - 1) * 10 + row.stage - 1];
        EXPECT_NEAR(stage.life.ToDouble() / row.life, 1, 0.001) << row.tier << row.round << row.stage;
        EXPECT_NEAR(stage.attack.ToDouble() / row.attack, 1, 0.001) << row.tier << row.round << row.stage;
        EXPECT_NEAR(stage.gold.ToDouble() / row.gold, 1, 0.001) << row.tier << row.round << row.stage;
    }
}

}  // namespace
