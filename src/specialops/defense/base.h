#pragma once

#include <vector>

#include "engine/objects/object.h"

// The base of a defense and the ways that lead to it. It stands at zero.

// Where zombies come from, and the point at the walls that they walk to.
struct BaseSpawnerReacher {
    Vec2 spawnPosition, reachPosition;
};
const std::vector<BaseSpawnerReacher>& ListSpawners();
// Who come from one place spread along the walls.
Vec2 FindPlaceAtWalls(Vec2 spawnPosition);
// For the rescued, in its yard.
std::vector<Vec2> ListSafePlaces();

Object& BuildBase();
void BuildCordon();
void ShakeBase(Object& base);
