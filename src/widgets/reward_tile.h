#pragma once

#include "engine/interface/build.h"

constexpr Vec2 rewardTileSize = {264, 214};

// A large icon above an amount, for lists that arrange their children. Answers the amount's label.
Label& AddRewardTile(Parent parent, const std::string& icon, const std::string& amount);
