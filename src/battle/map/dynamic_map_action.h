#pragma once

#include "battle/map/dynamic_map_manager.h"
#include "battle/map/fade_system.h"
#include "engine/objects/tween.h"

class PlayerMovementManager;

// Moves the battlefield: it scrolls while no zombie stops the soldier, halts for the fight, runs on when the
// stage is won, and is rebuilt behind a fade.
class DynamicMapAction : public Component {
public:
    Ref<DynamicMapManager> dynamicMapManager;
    Ref<PlayerMovementManager> playerMovementManager;
    Ref<FadeSystem> fadeSystem;

    float desiredMapSpeed = 0;
    float currentMapSpeed = 0;
    float startMapSpeedSmooth = 5;  // how quickly the speed changes once the map scrolls
    float stopMapSpeedSmooth = 1;   // how quickly it changes at first, after a halt
    float currentMapSpeedSmooth = 1;

    bool isStartWave = true;       // as soon as the way is free, the soldier walks to the next wave
    bool isPlayerMoving = true;    // if false, the soldier is pushed back to his place
    bool isEndBossBattle = false;  // true during the run to the next stage
    bool isEnemyRunningAway = false;
    float playerStartPosX = 0;

    Event<> OnBossCleared;      // the rebuilt battlefield is fully visible
    Event<> OnFadeInCompleted;  // the battlefield is about to be rebuilt
    Event<> OnCallEnemies;      // time for the next wave

    void Start() override;

    // Called by the soldier: 0 if a zombie stops him, or the map's speed if the way is free.
    void SetMapSpeed(float speed);
    void AdvanceStage();
    void RefreshMap();
    void StageMovementAfterBoss();
    void ExitBossBattle() { isEndBossBattle = false; }
    void Refresh();

private:
    Routine MoveMap();
    void Scroll();
    void EaseSmoothing(float from, float to, Ease ease);
    Routine CallEnemiesSoon();

    Tween smoothing;
};

// Whether the boss is dead and the soldier runs on below "VICTORY!". During this run, no window may open by
// itself.
bool IsRunningToNextStage();

// Builds the street that scrolls by, and the manager that moves the soldier along it.
void BuildMap();
