#pragma once

#include "engine/objects/object.h"

class FadeSystem;
class PlayerVFXManager;

// Moves the soldier along the battlefield: some steps forward while the map passes by, back to his place
// while a zombie holds him, and off to the right when the stage is won. The battlefield calls it.
class PlayerMovementManager : public Component {
public:
    Ref<Object> playerTransform;
    Ref<PlayerVFXManager> playerVFXManager;
    Ref<FadeSystem> fadeSystem;
    float playerDistanceToMove = 2;
    float playerStartPosX = 0;
    RoutineHandle HoldMovePlayer;

    void Start() override;

    // The slower the map gets going, the longer `smoothTime` (seconds).
    void MovePlayerNextWave(float smoothTime);
    void StopPlayerNextWave();
    // The ground takes him back with it.
    void StopPlayer();
    // Behind somebody who flees: he fires on.
    void MoveToStopPosWhileRunning();
    void MovePlayerNextStage();
    void TeleportPlayerOuterLeftScreen();

private:
    Routine WalkToNextWave(float smoothTime);
    Routine HaltForWave();
    Routine RunToNextStage();
    Routine FadeDelay(float delay);
    void BeginToRun();
    static void LowerWeapon();
    Vec3 PlaceAt(float x) const;
    void MoveSoldierTo(float x, float seconds);
};

// For the soldier of the running battle.
PlayerMovementManager& AddPlayerMovement(Object& object, FadeSystem& fade);
