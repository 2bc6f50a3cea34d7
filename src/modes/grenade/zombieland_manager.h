#pragma once

#include <string>

// Returns the level that the window for entering grenade defense shows. The mode itself saves nothing, so
// this is 1 for every player.
int GetStoredParabolicLevel();

// Returns the score that this window and the victory window show for a level. It is never paid.
std::string FormatParabolicReward(int level);
