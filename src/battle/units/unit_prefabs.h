#pragma once

#include "engine/objects/object.h"

// The units of a fight. Content refers to the enemies by name: "zombie" bites, "spitter" spits, "barricade"
// and "barricade_scrap" block the way.

// Builds the soldier. No character is visible until `SetCharacterAvatar` shows one.
void FurnishSoldier(Object& soldier);
