#pragma once

#include <string>
#include <vector>

#include "framework/idle_number.h"
#include "framework/serializable_data_asset.h"
#include "records/battle/enemies.h"

// The strength of all enemies of the campaign comes out of these few numbers: life grows by a factor from
// stage to stage, and attack and gold follow it more slowly.
class CampaignPaceSO : public SerializableDataAsset {
public:
    // Of the first bosses, one by one: a newcomer grows in leaps, as his first features open.
    std::vector<double> firstLives;
    std::vector<double> growthByTier;  // of life, from stage to stage after those
    double goldStart = 10, goldExponent = 0.48;
    double attackStart = 12, attackExponent = 0.4;

    struct Strength {
        IdleNumber life, attack, gold;
    };
    // The hundred stages of a difficulty. Each difficulty goes on where the one before ended.
    std::vector<Strength> GetStages(int tier) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// One rung of the endless ladder: ten rounds of ten stages, with their enemies and their tables.
class GlobalLevelDifficultySO : public SerializableDataAsset {
public:
    std::string difficultyName;
    int difficultyTier = 1;  // the first has tier 1, each next one a tier more
    Color difficultyColor;
    std::vector<RoundData*> rounds;
    std::vector<SkinStyleProbabilityData> skinProbabilityData;  // rising thresholds, the last is 1
    int minEnemiesPerWave = 1, maxEnemiesPerWave = 1;
    int wavesPerMinute = 0;  // of idle play

    // A row for each of the hundred stages. Whoever names a pace and no rows gets them from there.
    CampaignPaceSO* pace = nullptr;
    std::vector<IdleNumber> bossAtkAmounts, bossLifeAmounts, bossGoldAmounts;
    IdleNumber bossGoldMultiplierDifficulty = {1, 0};

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

// Fixed sizes of the normal waves of one round.
class GlobalLevelDifficultyExlusiveEnemiesAmountSO : public SerializableDataAsset {
public:
    GlobalLevelDifficultySO* difficulty = nullptr;
    int Round = 1;
    std::vector<int> ExclusiveEnemiesAmountByStage;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

constexpr int roundsPerDifficulty = 10, stagesPerRound = 10;
constexpr int wavesPerStage = 5;  // the last one is the boss

// Where the player stands in the campaign.
struct GlobalLevelProgression {
    int currentRound = 1, currentStage = 1, currentWave = 1;
    GlobalLevelDifficultySO* currentLevelDifficulty = nullptr;
    bool canAdvanceWave = true;  // false while pinned below a boss that won

    const RoundData& GetRound() const { return *currentLevelDifficulty->rounds[currentRound - 1]; }
    EnemyUnitModelSO& GetBoss() const { return *GetRound().GiveBossModel(currentStage); }
    bool IsAtBoss() const { return currentWave == wavesPerStage; }
    int GetTableRow() const { return (currentRound - 1) * stagesPerRound + currentStage - 1; }
    std::string GetCurrentDifficultyString() const;  // "normal-3-7"

    void Fields(FieldList& fields);
};

// A position that quests and challenges ask for.
struct GlobalLevelContext {
    GlobalLevelDifficultySO* targetDifficulty = nullptr;
    int targetRound = 1;
    int targetStage = 1;

    std::string GetTargetStageRoundString() const;  // "3-7"
    bool IsPassed(const GlobalLevelProgression& current) const;
    // Also true for who reached the target's boss and lost to it.
    bool IsLevelTriedOrPassed(const GlobalLevelProgression& current) const;

    void Fields(FieldList& fields);
};

// The order of positions: tier, then round, then stage. Waves take no part. Negative, 0 or positive.
int ComparePositions(const GlobalLevelProgression& left, const GlobalLevelProgression& right);
inline bool IsBeyond(const GlobalLevelProgression& position, const GlobalLevelProgression& other) {
    return ComparePositions(position, other) > 0;
}
