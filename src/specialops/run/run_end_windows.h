#pragma once

#include "engine/interface/build.h"
#include "specialops/run/horde_level_rewards_manager.h"

class HordeManager;

// How a run may end. Only an answer leads on from each of them.

// It goes by itself once the run is no longer dying.
void AddReviveWindow(Parent parent, HordeManager& run, const std::string& title);
void AddLoseWindow(Parent parent, HordeManager& run);
void AddRewardWindow(Parent parent, const HordeLevelRewardsManager::Result& result);
