#pragma once

#include "engine/objects/object.h"

// The bodies of a fight. Content asks for the enemies' by name: "zombie" bites, "spitter" spits, "barricade"
// and "barricade_scrap" stand in the way.

// The soldier, who wears what the player has chosen.
void FurnishSoldier(Object& soldier);
