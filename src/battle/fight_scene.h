#pragma once

#include "engine/objects/object.h"
#include "records/battle/weapons.h"

class MovementAndTimeConfigurationSO;

// What the fights in the street have in common.

constexpr float fightHeight = 800;  // from the top of the screen, in screen units
constexpr float fightScale = 76;    // screen units per world unit
constexpr float roadLine = 622;     // screen units from the top of the screen down to height 0 of the world
constexpr Vec3 soldierPlace = {-3.1f, 0, 0};  // in the world; he stands in the middle of the road

// Converts a point on the screen of a phone (1080 wide), counted from its upper left corner, to a place in
// the world.
constexpr Vec3 FightPlace(float screenX, float screenY) {
    return {(screenX - 540) / fightScale, (roadLine - screenY) / fightScale, 0};
}
// Converts a length from screen units to world units.
constexpr float FightLength(float screenUnits) { return screenUnits / fightScale; }

// The middle of the street's drawings is this far above the soldier's feet, so that there is room for a crowd
// both above and below him on the screen.
constexpr float streetHeight = 0.85f;

// Enemies to the left of this line are completely visible on a phone, and can be shot.
constexpr float attackLine = soldierPlace.x + longestShot;
// Once halted, a soldier with a gun does not move on while an enemy is to the left of this line.
constexpr float haltLine = attackLine + 0.4f;
constexpr float hittableLine = attackLine + 0.8f;  // enemies left of it are hit by attacks on all enemies
// Phones show nothing farther to the right or left than this.
constexpr float fightEdge = 10.5f;
// Returns how far beyond `fightEdge` zombies can still be seen: 0 on phones, more on very wide screens.
float FindExtraSight();

// Builds the camera that shows the street, in the upper part of the screen.
void BuildFightCamera();
void FurnishFightCamera(Object& camera);

// How fast the street and the soldier move.
MovementAndTimeConfigurationSO& GetFightPace();

// Adds an empty object that marks a place, such as the one where enemies spawn.
Object& AddPoint(Object& parent, const std::string& name, Vec3 place);

// Adds the managers of the game speed, the player and his wallet.
void AddFightManagers(Object& managers);
