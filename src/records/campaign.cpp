#include "records/campaign.h"

#include <fmt/format.h>

#include <tuple>

namespace {

int TierOf(const GlobalLevelDifficultySO* difficulty) { return difficulty ? difficulty->difficultyTier : 0; }

int CompareToTarget(const GlobalLevelProgression& position, const GlobalLevelContext& target) {
    GlobalLevelProgression place;
    place.currentLevelDifficulty = target.targetDifficulty;
    place.currentRound = target.targetRound;
    place.currentStage = target.targetStage;
    return ComparePositions(position, place);
}

}  // namespace

std::string GlobalLevelProgression::GetCurrentDifficultyString() const {
    return fmt::format("{}-{}-{}", currentLevelDifficulty ? currentLevelDifficulty->ID : "", currentRound,
                       currentStage);
}

std::string GlobalLevelContext::GetTargetStageRoundString() const {
    return fmt::format("{}-{}", targetRound, targetStage);
}

bool GlobalLevelContext::IsPassed(const GlobalLevelProgression& current) const {
    return CompareToTarget(current, *this) > 0;
}

bool GlobalLevelContext::IsTriedOrPassed(const GlobalLevelProgression& current) const {
    const int order = CompareToTarget(current, *this);
    return order > 0 || (order == 0 && !current.canAdvanceWave);
}

int ComparePositions(const GlobalLevelProgression& left, const GlobalLevelProgression& right) {
    auto place = [](const GlobalLevelProgression& position) {
        return std::tuple(TierOf(position.currentLevelDifficulty), position.currentRound,
                          position.currentStage);
    };
    if (place(left) == place(right)) return 0;
    return place(left) < place(right) ? -1 : 1;
}
