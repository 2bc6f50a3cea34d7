#pragma once

#include "engine/interface/build.h"

class MineEffects;

// The two milestones above the shaft, side by side.
void AddMineTrackPanels(Parent parent, const Place& place, MineEffects& effects);
