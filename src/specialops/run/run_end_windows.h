#pragma once

#include "engine/interface/build.h"
#include "specialops/run/horde_level_rewards_manager.h"

class HordeManager;

// The windows that may end a run.

// This window also closes by itself when the revive is no longer offered.
void AddReviveWindow(Parent parent, HordeManager& run, const std::string& title);
void AddLoseWindow(Parent parent, HordeManager& run);
void AddRewardWindow(Parent parent, const HordeLevelRewardsManager::Result& result);
