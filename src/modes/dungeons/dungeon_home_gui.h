#pragma once

#include "engine/interface/build.h"

class DungeonRun;

// What every dungeon shows around its fight: its name and the exit above; below, the keys and a panel that
// tells how the run stands. Answers the room in that panel, 1000 wide and at least 760 high.
Box& AddDungeonHomeGUI(DungeonRun& run, const std::string& title);
// How large its pictures are there: 1, and up to 1.5 on a tall phone.
float GetDungeonPictureScale();
