#pragma once

#include "engine/objects/object.h"
#include "records/battle/enemies.h"

class MovementAndTimeConfigurationSO;

// What every fight has, whoever fights.

constexpr float fightHeight = 800;  // from the top of the screen, in screen units
constexpr float fightScale = 76;    // screen units to one of the world
constexpr float roadLine = 622;     // where the world's height 0 is seen, from the top of the screen
constexpr Vec3 soldierPlace = {-3.1f, 0, 0};  // in the world; he stands in the middle of the road

// The place of the world that a phone (1080 wide) shows at this point, counted from its upper left corner.
constexpr Vec3 FightPlace(float screenX, float screenY) {
    return {(screenX - 540) / fightScale, (roadLine - screenY) / fightScale, 0};
}
// So many screen units, in those of the world.
constexpr float FightLength(float screenUnits) { return screenUnits / fightScale; }

// The middle line of the places' drawings lies so far up the road: a crowd finds room before and behind.
constexpr float streetHeight = 0.85f;

// An enemy left of it is wholly seen on a phone, and can be shot.
constexpr float attackLine = soldierPlace.x + longestShot;
constexpr float haltLine = attackLine + 0.4f;      // keeps the battlefield still once it has halted
constexpr float hittableLine = attackLine + 0.8f;  // is hit by what hits everybody
// Who stands further right, or as far to the left, is seen on no screen.
constexpr float fightEdge = 10.5f;

// Sees the street, at the top of the screen.
void BuildFightCamera();
void FurnishFightCamera(Object& camera);

// How fast the street and the soldier move, in every fight.
MovementAndTimeConfigurationSO& GetFightPace();

// A named place to spawn at, to stand on or to count enemies by.
Object& AddPoint(Object& parent, const std::string& name, Vec3 place);

// What a fight asks for beside its own managers: the speed of the game, the player and his wallet.
void AddFightManagers(Object& managers);
