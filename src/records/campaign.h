#pragma once

#include <string>

// One rung of the endless ladder: ten rounds of ten stages, with their enemies and their tables.
struct GlobalLevelDifficultySO {
    std::string ID;
    std::string difficultyName;
    int difficultyTier = 1;  // the first has tier 1, each next one a tier more
};

// Where the player stands in the campaign. The fifth wave of every stage is its boss.
struct GlobalLevelProgression {
    int currentRound = 1;  // 1 to 10
    int currentStage = 1;  // 1 to 10
    int currentWave = 1;   // 1 to 5
    const GlobalLevelDifficultySO* currentLevelDifficulty = nullptr;
    bool canAdvanceWave = true;  // false while pinned below a boss that won

    std::string GetCurrentDifficultyString() const;  // "normal-3-7"
};

// A position that quests and challenges ask for.
struct GlobalLevelContext {
    const GlobalLevelDifficultySO* targetDifficulty = nullptr;
    int targetRound = 1;
    int targetStage = 1;

    std::string GetTargetStageRoundString() const;  // "3-7"
    bool IsPassed(const GlobalLevelProgression& current) const;
    // Also true for who reached the target's boss and lost to it.
    bool IsTriedOrPassed(const GlobalLevelProgression& current) const;
};

// The order of positions: tier, then round, then stage. Waves take no part. Negative, 0 or positive.
int ComparePositions(const GlobalLevelProgression& left, const GlobalLevelProgression& right);
inline bool IsBeyond(const GlobalLevelProgression& position, const GlobalLevelProgression& other) {
    return ComparePositions(position, other) > 0;
}
