#pragma once

#include "engine/interface/build.h"

class MineEffects;

// Adds the two milestones above the shaft, side by side.
void AddMineTrackPanels(Parent parent, const Place& place, MineEffects& effects);
