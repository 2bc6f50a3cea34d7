#include "records/campaign.h"

#include <gtest/gtest.h>

namespace {

const GlobalLevelDifficultySO normal = {"normal", "Normal", 1};
const GlobalLevelDifficultySO hard = {"hard", "Hard", 2};

GlobalLevelProgression At(const GlobalLevelDifficultySO& difficulty, int round, int stage) {
    GlobalLevelProgression position;
    position.currentLevelDifficulty = &difficulty;
    position.currentRound = round;
    position.currentStage = stage;
    return position;
}

TEST(Campaign, PositionsAreOrderedByTierThenRoundThenStage) {
    const GlobalLevelProgression ladder[] = {GlobalLevelProgression{}, At(normal, 1, 1),   At(normal, 1, 10),
                                             At(normal, 2, 1),         At(normal, 10, 10), At(hard, 1, 1)};
    for (int i = 0; i < 6; ++i) {
        for (int j = 0; j < 6; ++j) EXPECT_EQ(IsBeyond(ladder[i], ladder[j]), i > j) << i << " and " << j;
    }
    EXPECT_EQ(At(hard, 3, 7).GetCurrentDifficultyString(), "hard-3-7");
}

TEST(Campaign, ATargetCountsAsTriedOnceItsBossHasWon) {
    const GlobalLevelContext target = {&normal, 3, 5};
    GlobalLevelProgression position = At(normal, 3, 5);
    EXPECT_FALSE(target.IsTriedOrPassed(position));
    position.canAdvanceWave = false;
    EXPECT_TRUE(target.IsTriedOrPassed(position));
    EXPECT_FALSE(target.IsPassed(position));
    EXPECT_TRUE(target.IsPassed(At(normal, 3, 6)));
}

}  // namespace
