#pragma once

#include <vector>

#include "engine/objects/object.h"

// The base that the player defends, and the paths that zombies take to it. The base is at the origin.

// Where zombies appear, and the point at the walls that they walk to.
struct BaseSpawnerReacher {
    Vec2 spawnPosition, reachPosition;
};
const std::vector<BaseSpawnerReacher>& ListSpawners();
// Returns the point at the walls for a zombie that appears here. Zombies that appear together spread out
// along the walls.
Vec2 FindPlaceAtWalls(Vec2 spawnPosition);
// Lists places in the base's yard for rescued people.
std::vector<Vec2> ListSafePlaces();

Object& BuildBase();
void BuildCordon();
void ShakeBase(Object& base);
