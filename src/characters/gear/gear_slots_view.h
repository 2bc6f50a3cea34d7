#pragma once

#include "engine/interface/build.h"

// Adds the player's gear slots, one below the other, spread over the height of the place. Each is a square as
// wide as the place, and opens the inventory of its type.
void AddGearSlotsView(Parent parent, const Place& place);
