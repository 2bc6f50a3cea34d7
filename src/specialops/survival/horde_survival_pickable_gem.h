#pragma once

#include <vector>

#include "engine/geometry.h"

// A gem hops from here to there, and lies until one of the squad comes close. Then it flies to him, and pays
// for cards.
void DropGem(Vec2 from, Vec2 to);

// The places of those that still lie.
std::vector<Vec2> ListLyingGems();
