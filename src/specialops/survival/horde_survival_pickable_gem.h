#pragma once

#include <vector>

#include "engine/geometry.h"

// Drops a gem that hops to its place and lies there until the soldier or one of his squad comes close. Then
// it flies to him, and can be spent on cards.
void DropGem(Vec2 from, Vec2 to);

// Lists the places of the gems that are still lying there.
std::vector<Vec2> ListLyingGems();
