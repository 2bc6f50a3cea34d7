#pragma once

#include "engine/interface/build.h"

constexpr const char* needsPremiumPass = "Unlocks with the Premium Pass.";

// Adds the two tracks of the pass, level by level, and the extra chests below them. The buttons that claim
// are "Level 7/Free/Claim", "Level 7/Premium/Claim" and "Extra chests/Open".
Object& AddSeasonPassRewardsPage(Parent parent, const Place& place);
