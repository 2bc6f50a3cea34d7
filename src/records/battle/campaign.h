#pragma once

#include <string>
#include <vector>

#include "framework/idle_number.h"
#include "framework/serializable_data_asset.h"
#include "records/battle/skin_styles.h"

class EnemyUnitModelSO;
class RoundData;

// The strength of all enemies in the campaign follows from these few numbers: life grows by a factor from
// stage to stage, attack and gold grow more slowly.
class CampaignPaceSO : public SerializableDataAsset {
public:
    // The life of each of the first bosses. A new player gets stronger in leaps, as the first features open.
    std::vector<double> firstLives;
    std::vector<double> growthByTier;  // for each tier: the growth of life per stage, after `firstLives`
    double goldStart = 10, goldExponent = 0.48;
    double attackStart = 12, attackExponent = 0.4;

    struct Strength {
        IdleNumber life, attack, gold;
    };
    // The hundred stages of a difficulty. Each difficulty continues where the previous one ended.
    std::vector<Strength> GetStages(int tier) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// One difficulty of the campaign: ten rounds of ten stages, with their enemies and tables.
class GlobalLevelDifficultySO : public SerializableDataAsset {
public:
    std::string difficultyName;
    int difficultyTier = 1;  // 1 for the first difficulty, 2 for the second ...
    Color difficultyColor;
    std::vector<RoundData*> rounds;
    std::vector<SkinStyleProbabilityData> skinProbabilityData;  // rising thresholds, the last is 1
    int minEnemiesPerWave = 1, maxEnemiesPerWave = 1;
    int wavesPerMinute = 0;  // used to calculate the idle chest's gold

    // A row for each of the hundred stages. If the content file gives no rows, they are calculated from
    // `pace`.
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

// A position in the campaign, such as the player's.
struct GlobalLevelProgression {
    int currentRound = 1, currentStage = 1, currentWave = 1;
    GlobalLevelDifficultySO* currentLevelDifficulty = nullptr;
    bool canAdvanceWave = true;  // false after a lost boss fight: the wave before the boss repeats

    const RoundData& GetRound() const { return *currentLevelDifficulty->rounds[currentRound - 1]; }
    EnemyUnitModelSO& GetBoss() const;
    bool IsAtBoss() const { return currentWave == wavesPerStage; }
    int GetTableRow() const { return (currentRound - 1) * stagesPerRound + currentStage - 1; }
    std::string GetCurrentDifficultyString() const;  // "normal-3-7"

    void Fields(FieldList& fields);
};

// A position that a quest or a challenge requires.
struct GlobalLevelContext {
    GlobalLevelDifficultySO* targetDifficulty = nullptr;
    int targetRound = 1;
    int targetStage = 1;

    std::string GetTargetStageRoundString() const;  // "3-7"
    bool IsPassed(const GlobalLevelProgression& current) const;
    // Also true if the player has reached the boss of the target stage and lost.
    bool IsLevelTriedOrPassed(const GlobalLevelProgression& current) const;

    void Fields(FieldList& fields);
};

// Compares tier, then round, then stage, but not the wave. Returns -1, 0 or 1.
int ComparePositions(const GlobalLevelProgression& left, const GlobalLevelProgression& right);
inline bool IsBeyond(const GlobalLevelProgression& position, const GlobalLevelProgression& other) {
    return ComparePositions(position, other) > 0;
}
