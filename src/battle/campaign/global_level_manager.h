#pragma once

#include <string>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/battle/campaign.h"

// The campaign: moves the player along the ladder, calls waves and bosses, and deals with defeat. Only the
// main battle has one; side modes fight without.
class GlobalLevelManager : public Component {
public:
    std::string deathMessage;
    bool lastEnemyKilledIsBoss = false;
    bool fightingBoss = false;

    Event<> OnWaveCleared;
    Event<> OnStageCleared;  // stage, round or difficulty went up
    Event<> OnRoundCleared;  // round or difficulty went up; follows OnStageCleared
    Event<> OnStageFailed;   // a defeat cost a stage of the same round,
    Event<> OnRoundFailed;   // or led back into the round before
    Event<> OnPlayerDeadOnBoss;
    Event<> OnBossClearedAndStageStarted;

    void Start() override;

    // A wave is cleared: on to the next one, to the boss, or to the next stage.
    void GlobalAdvanceProgression();
    // A defeat outside the boss's wave costs a stage.
    void GlobalRegressionProgression();
    // From wave 4, where a lost boss leaves the player.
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

    bool canDie = true;  // false while a defeat runs
    RoutineHandle defeat;
};

// Finds the neighbours of a difficulty.
class GlobalLevelDifficultyManager : public Component {
public:
    std::vector<GlobalLevelDifficultySO*> difficulties;

    // The difficulty itself where there is no next, or none before.
    GlobalLevelDifficultySO* GiveNextDifficulty(GlobalLevelDifficultySO* currentDifficulty) const;
    GlobalLevelDifficultySO* GiveBeforeDifficulty(GlobalLevelDifficultySO* currentDifficulty) const;

private:
    GlobalLevelDifficultySO* FindTier(int tier, GlobalLevelDifficultySO* otherwise) const;
};

void BuildGlobalLevelManager();
