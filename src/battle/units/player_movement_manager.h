#pragma once

#include "engine/objects/object.h"

class FadeSystem;
class PlayerVFXManager;

// Moves the soldier along the battlefield: some steps forward while the map scrolls, back to his place while
// a zombie stops him, and off to the right when the stage is won. The battlefield calls it.
class PlayerMovementManager : public Component {
public:
    Ref<Object> playerTransform;
    Ref<PlayerVFXManager> playerVFXManager;
    Ref<FadeSystem> fadeSystem;
    float playerDistanceToMove = 2;
    float playerStartPosX = 0;
    RoutineHandle HoldMovePlayer;

    void Start() override;

    // The soldier runs for `smoothTime` / `playerDistanceToMove` seconds of the fight.
    void MovePlayerNextWave(float smoothTime);
    void StopPlayerNextWave();
    // Lets the ground carry the soldier back to his place.
    void StopPlayer();
    // Called when an enemy flees: the soldier returns to his place, but keeps running and firing.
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

// Adds a manager that moves the soldier of the current battle.
PlayerMovementManager& AddPlayerMovement(Object& object, FadeSystem& fade);
