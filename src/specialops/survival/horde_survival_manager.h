#pragma once

#include <optional>

#include "specialops/run/horde_manager.h"
#include "specialops/survival/survival_ground.h"

class HealthBars;
class HordeSurvivalEnemyManager;
class HordeSurvivalTimeManager;

// A run against the clock: the soldier roams a walled map while hordes hunt him. When the time is up, a boss
// appears, whose death wins the run.
class HordeSurvivalManager : public HordeManager {
public:
    static constexpr float SpawnSafeDistanceThreshold = 20;  // zombies and recruits avoid nearer spawn points

    int wavesCompleted = 0;    // the number of the current wave
    int pendingDecisions = 0;  // picks that became due while no cards could be shown
    float speed = 6;           // world units a second

    void Wake() override;
    void Update() override;

    int GetWave() const override { return wavesCompleted; }
    const SurvivalGround& GetGround() const { return *ground; }
    HordeSurvivalTimeManager& GetTimeManager() const { return *timeManager; }

    void DamagePlayer(IdleNumber damage) { TakeHit(damage); }
    void OnEliteKill();
    void OnFinalBossKill();

private:
    void BuildField() override;
    static void LayFirstGems();
    HordeCharacterUnit& CreateCharacter() override;
    Object& GetLifeCarrier() const override;
    void Begin() override;
    void CardTaken() override { ReleasePendingDecision(); }
    void Revived() override;

    void MoveSoldier();
    void MoveSquad();
    void ShowLife();
    void ShowHit();
    void ShowState();

    void CallDecision();
    void ReleasePendingDecision();
    void StartNextWave();

    std::optional<SurvivalGround> ground;
    HordeSurvivalTimeManager* timeManager = nullptr;
    HordeSurvivalEnemyManager* spawner = nullptr;
    Ref<HealthBars> playerHealthBar;
    float shownLife = 1;
};

HordeSurvivalManager& GetSurvival();
