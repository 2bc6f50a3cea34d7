#pragma once

#include "battle/map/dynamic_map_manager.h"
#include "battle/map/fade_system.h"
#include "engine/objects/tween.h"

class PlayerMovementManager;

// Drives the battlefield: it passes by while no zombie holds the soldier, halts for the fight, runs on when
// the stage is won and is rebuilt behind a fade.
class DynamicMapAction : public Component {
public:
    Ref<DynamicMapManager> dynamicMapManager;
    Ref<PlayerMovementManager> playerMovementManager;
    Ref<FadeSystem> fadeSystem;

    float desiredMapSpeed = 0;
    float currentMapSpeed = 0;
    float startMapSpeedSmooth = 5;  // how quickly the map gets going,
    float stopMapSpeedSmooth = 1;   // and how slowly it halts
    float currentMapSpeedSmooth = 1;

    bool isStartWave = true;       // the next free way starts the walk to the next wave
    bool isPlayerMoving = true;    // else he is pushed back to his place
    bool isEndBossBattle = false;  // the run to the next stage
    bool isEnemyRunningAway = false;
    float playerStartPosX = 0;

    Event<> OnBossCleared;      // the run to the next stage is over
    Event<> OnFadeInCompleted;  // the battlefield is covered and built anew
    Event<> OnCallEnemies;      // time for the next wave

    void Start() override;

    // What the soldier reports: 0, a zombie holds him; the map's speed, the way is free.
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

// The boss has fallen, and the soldier runs on below "VICTORY!": what opens by itself waits.
bool IsRunningToNextStage();

// The street that passes by, and what walks the soldier along it.
void BuildMap();
