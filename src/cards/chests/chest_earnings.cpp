#include "cards/chests/chest_earnings.h"

#include "framework/variables_validation_manager.h"
#include "records/cards/chests.h"
#include "records/player/player.h"
#include "stats/owned_effects_manager.h"

IdleNumber GetStageGold() {
    const GlobalLevelProgression& position = GetPlayerData()->globalLevelProgression;
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    return difficulty.bossGoldAmounts[position.GetTableRow()] * difficulty.bossGoldMultiplierDifficulty;
}

namespace {

// Returns the smallest and the largest number of zombies in a wave.
std::pair<int, int> GetEnemiesPerWave() {
    const GlobalLevelProgression& position = GetPlayerData()->globalLevelProgression;
    const GlobalLevelDifficultySO& difficulty = *position.currentLevelDifficulty;
    for (const auto* fixed : AllAssets<GlobalLevelDifficultyExlusiveEnemiesAmountSO>()) {
        if (fixed->difficulty != &difficulty || fixed->Round != position.currentRound) continue;
        const int amount = fixed->ExclusiveEnemiesAmountByStage[position.currentStage - 1];
        return {amount, amount};
    }
    return {difficulty.minEnemiesPerWave, difficulty.maxEnemiesPerWave};
}

}  // namespace

int CalculateEnemiesPerWave() {
    const auto [fewest, most] = GetEnemiesPerWave();
    return GetRandomIntValue(fewest, most);
}

IdleNumber CalculateEarnings(float minutes, float enemiesPerWave) {
    const PlayerGameplayDataInstance& player = *GetPlayerData();
    const auto waves =
        static_cast<float>(player.globalLevelProgression.currentLevelDifficulty->wavesPerMinute);
    IdleNumber goldPerMinute = GetStageGold() * Big(waves * enemiesPerWave);
    if (const auto* effects = Singleton<OwnedEffectsManager>::get())
        goldPerMinute = effects->CalculateTotalGoldEarningOwnedAndEquippedEffect(goldPerMinute);
    return goldPerMinute * Big(minutes * player.currentChest->GetModel()->offlineMultiplier);
}

IdleNumber CalculateEarnings(float minutes) {
    return CalculateEarnings(minutes, static_cast<float>(CalculateEnemiesPerWave()));
}

IdleNumber CalculateSoldGold(float minutes) {
    const auto [fewest, most] = GetEnemiesPerWave();
    return CalculateEarnings(minutes, static_cast<float>(fewest + most) / 2);
}

IdleNumber CalculateHoursOfGold(float hours) {
    const GlobalLevelDifficultySO& difficulty =
        *GetPlayerData()->globalLevelProgression.currentLevelDifficulty;
    const int enemiesPerWave = (difficulty.minEnemiesPerWave + difficulty.maxEnemiesPerWave) / 2;
    return CalculateEarnings(hours * 60, static_cast<float>(enemiesPerWave)).ToWhole();
}
