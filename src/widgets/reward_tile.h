#pragma once

#include "engine/interface/build.h"

constexpr Vec2 rewardTileSize = {264, 214};

// Adds a large icon above an amount, for lists that arrange their children. Returns the amount's label.
Label& AddRewardTile(Parent parent, const std::string& icon, const std::string& amount);
