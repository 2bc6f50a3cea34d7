#pragma once

#include "engine/interface/build.h"

class DungeonRun;

// Builds what every dungeon shows around its fight: its name and the exit at the top, and the keys and a
// panel for the run's progress below. Returns the box inside that panel, 1000 wide and at least 760 high.
Box& AddDungeonHomeGUI(DungeonRun& run, const std::string& title);
// Returns the scale for pictures in that panel: 1, and up to 1.5 on a tall phone.
float GetDungeonPictureScale();
