#pragma once

#include "engine/objects/object.h"

// What every fight has, whoever fights.

constexpr float fightHeight = 800;            // from the top of the screen, in screen units
constexpr Vec3 soldierPlace = {-3.1f, 0, 0};  // in the world; his feet are at height 0

// Sees the street, at the top of the screen.
void FurnishFightCamera(Object& camera);

// A named place to spawn at, to stand on or to count enemies by.
Object& AddPoint(Object& parent, const std::string& name, Vec3 place);

// What a fight asks for beside its own managers: the speed of the game, the player and his wallet.
void AddFightManagers(Object& managers);
