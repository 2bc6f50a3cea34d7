#pragma once

#include <string>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/battle/campaign.h"

// The campaign: calls waves and bosses, and moves the player up and down the stages. Only the main battle has
// it.
class GlobalLevelManager : public Component {
public:
    std::string deathMessage;
    bool lastEnemyKilledIsBoss = false;
    bool fightingBoss = false;

    Event<> OnWaveCleared;
    Event<> OnStageCleared;  // a boss was defeated
    Event<> OnRoundCleared;  // the last boss of a round was defeated; follows OnStageCleared
    Event<> OnStageFailed;   // a defeat put the player back by one stage of the same round
    Event<> OnRoundFailed;   // a defeat put the player back into the previous round
    Event<> OnPlayerDeadOnBoss;
    Event<> OnBossClearedAndStageStarted;

    void Start() override;

    // Call this when a wave is cleared: calls another wave or the boss, or moves the player up a stage.
    void GlobalAdvanceProgression();
    // Moves the player back by one stage, if there is one. Losing to a boss does not call this.
    void GlobalRegressionProgression();
    // Calls the boss again. After losing to a boss, the player repeats wave 4 instead of meeting him.
    void RetryBoss();

private:
    void FollowTheFight();
    void LeadTheTimeline();
    void LeadTheBattlefield();

    GlobalLevelProgression& Position() const;

    Routine StartLevel();
    void CallNextWave(float delay = 0);
    void RefreshTimeline();
    void ShowNewStage();

    void ClearBoss();
    void IncreaseCurrentLevelWave();
    void IncreaseCurrentLevelStage();
    void IncreaseCurrentLevelRound();
    void IncreaseCurrentLevelDifficulty();
    void TryToRiseMaxProgression();
    void DecreaseCurrentLevelStage();
    void DecreaseCurrentLevelRound();
    void DecreaseCurrentLevelDifficulty();

    void BossTransitionSequence();
    void SpawnBoss();

    void SoldierFell(class BattleUnitController& soldier);
    void TimeIsUp();
    void Defeat();
    Routine PlayerDeadTransitionSequence();
    void PinBelowBoss();

    bool canDie = true;  // false while a defeat resets the fight
    RoutineHandle defeat;
};

// Finds the next or the previous difficulty.
class GlobalLevelDifficultyManager : public Component {
public:
    std::vector<GlobalLevelDifficultySO*> difficulties;

    // If there is no next or previous difficulty, these return the given one.
    GlobalLevelDifficultySO* GiveNextDifficulty(GlobalLevelDifficultySO* currentDifficulty) const;
    GlobalLevelDifficultySO* GiveBeforeDifficulty(GlobalLevelDifficultySO* currentDifficulty) const;

private:
    GlobalLevelDifficultySO* FindTier(int tier, GlobalLevelDifficultySO* otherwise) const;
};

void BuildGlobalLevelManager();
