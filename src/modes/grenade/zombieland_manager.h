#pragma once

#include <string>

// The level that the entry of grenade defense shows. The mode itself keeps nothing, so it is 1 for every
// player.
int GetStoredParabolicLevel();

// The prize that the entry and the win panel show for a level. It is not paid.
std::string FormatParabolicReward(int level);
