#include "records/battle/campaign.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <tuple>

#include "records/battle/enemies.h"

namespace {

const AssetClasses<CampaignPaceSO, GlobalLevelDifficultySO, GlobalLevelDifficultyExlusiveEnemiesAmountSO>
    campaignClasses;

constexpr int stagesPerDifficulty = roundsPerDifficulty * stagesPerRound;

int TierOf(const GlobalLevelDifficultySO* difficulty) { return difficulty ? difficulty->difficultyTier : 0; }

int CompareToTarget(const GlobalLevelProgression& position, const GlobalLevelContext& target) {
    GlobalLevelProgression place;
    place.currentLevelDifficulty = target.targetDifficulty;
    place.currentRound = target.targetRound;
    place.currentStage = target.targetStage;
    return ComparePositions(position, place);
}

}  // namespace

// --- Strength ---

std::vector<CampaignPaceSO::Strength> CampaignPaceSO::GetStages(int tier) const {
    auto amount = [](double number) { return IdleNumber::CreateIdleNumberFrom(static_cast<float>(number)); };
    std::vector<Strength> stages;
    if (firstLives.empty()) return stages;
    double life = firstLives.front();
    std::size_t passed = 0;
    const int lastTier = static_cast<int>(growthByTier.size());
    for (int t = 1; t <= tier && t <= lastTier; ++t) {
        // A player's own growth slows down gradually, so this factor also moves gradually to that of the next
        // tier.
        const double first = growthByTier[t - 1], next = growthByTier[std::min(t, lastTier - 1)];
        for (int stage = 1; stage <= stagesPerDifficulty; ++stage) {
            if (t == tier) {
                const double growth = life / firstLives.front();
                stages.push_back({amount(life), amount(attackStart * std::pow(growth, attackExponent)),
                                  amount(goldStart * std::pow(growth, goldExponent))});
            }
            const double step = std::lerp(first, next, (stage - 1.0) / stagesPerDifficulty);
            life = ++passed < firstLives.size() ? firstLives[passed] : life * step;
        }
    }
    return stages;
}

void CampaignPaceSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("firstLives", firstLives);
    fields("growthByTier", growthByTier);
    fields("goldStart", goldStart);
    fields("goldExponent", goldExponent);
    fields("attackStart", attackStart);
    fields("attackExponent", attackExponent);
}

void CampaignPaceSO::Check(const ContentComplaint& complain) const {
    if (firstLives.empty() || firstLives.front() <= 0) complain("firstLives must begin above 0");
    if (!std::ranges::is_sorted(firstLives)) complain("firstLives must not fall");
}

// --- Difficulties ---

void GlobalLevelDifficultySO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("difficultyName", difficultyName);
    fields("difficultyTier", difficultyTier);
    fields("difficultyColor", difficultyColor);
    fields("rounds", rounds);
    fields("skinProbabilityData", skinProbabilityData);
    fields("minEnemiesPerWave", minEnemiesPerWave);
    fields("maxEnemiesPerWave", maxEnemiesPerWave);
    fields("wavesPerMinute", wavesPerMinute);
    fields("pace", pace);
    fields("bossAtkAmounts", bossAtkAmounts);
    fields("bossLifeAmounts", bossLifeAmounts);
    fields("bossGoldAmounts", bossGoldAmounts);
    fields("bossGoldMultiplierDifficulty", bossGoldMultiplierDifficulty);
}

void GlobalLevelDifficultySO::Complete() {
    if (!pace || !bossLifeAmounts.empty()) return;
    for (const CampaignPaceSO::Strength& stage : pace->GetStages(difficultyTier)) {
        bossLifeAmounts.push_back(stage.life);
        bossAtkAmounts.push_back(stage.attack);
        bossGoldAmounts.push_back(stage.gold);
    }
}

void GlobalLevelDifficultySO::Check(const ContentComplaint& complain) const {
    if (rounds.size() != roundsPerDifficulty) complain("rounds must be 10");
    for (const auto* table : {&bossAtkAmounts, &bossLifeAmounts, &bossGoldAmounts}) {
        if (table->size() != stagesPerDifficulty)
            complain("bossAtkAmounts, bossLifeAmounts and bossGoldAmounts need 100 rows");
    }
    // A wave without enemies never ends.
    if (minEnemiesPerWave < 1) complain("minEnemiesPerWave must be at least 1");
    if (maxEnemiesPerWave < minEnemiesPerWave) complain("maxEnemiesPerWave is below minEnemiesPerWave");
}

void GlobalLevelDifficultyExlusiveEnemiesAmountSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("difficulty", difficulty);
    fields("Round", Round);
    fields("ExclusiveEnemiesAmountByStage", ExclusiveEnemiesAmountByStage);
}

void GlobalLevelDifficultyExlusiveEnemiesAmountSO::Check(const ContentComplaint& complain) const {
    if (ExclusiveEnemiesAmountByStage.size() != stagesPerRound)
        complain("ExclusiveEnemiesAmountByStage needs one for each of 10 stages");
    for (int amount : ExclusiveEnemiesAmountByStage) {
        if (amount < 1) complain("ExclusiveEnemiesAmountByStage: every wave needs an enemy");
    }
}

// --- Positions ---

EnemyUnitModelSO& GlobalLevelProgression::GetBoss() const { return *GetRound().GiveBossModel(currentStage); }

std::string GlobalLevelProgression::GetCurrentDifficultyString() const {
    return fmt::format("{}-{}-{}", currentLevelDifficulty ? currentLevelDifficulty->ID : "", currentRound,
                       currentStage);
}

void GlobalLevelProgression::Fields(FieldList& fields) {
    fields("currentRound", currentRound);
    fields("currentStage", currentStage);
    fields("currentWave", currentWave);
    fields.Optional("currentLevelDifficulty", currentLevelDifficulty);
    fields("canAdvanceWave", canAdvanceWave);
}

std::string GlobalLevelContext::GetTargetStageRoundString() const {
    return fmt::format("{}-{}", targetRound, targetStage);
}

bool GlobalLevelContext::IsPassed(const GlobalLevelProgression& current) const {
    return CompareToTarget(current, *this) > 0;
}

bool GlobalLevelContext::IsLevelTriedOrPassed(const GlobalLevelProgression& current) const {
    const int order = CompareToTarget(current, *this);
    return order > 0 || (order == 0 && !current.canAdvanceWave);
}

void GlobalLevelContext::Fields(FieldList& fields) {
    fields.Optional("targetDifficulty", targetDifficulty);
    fields("targetRound", targetRound);
    fields("targetStage", targetStage);
}

int ComparePositions(const GlobalLevelProgression& left, const GlobalLevelProgression& right) {
    auto place = [](const GlobalLevelProgression& position) {
        return std::tuple(TierOf(position.currentLevelDifficulty), position.currentRound,
                          position.currentStage);
    };
    if (place(left) == place(right)) return 0;
    return place(left) < place(right) ? -1 : 1;
}
