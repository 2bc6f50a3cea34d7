#pragma once

#include "engine/geometry.h"
#include "engine/objects/object.h"

// The bodies of a fight. Content asks for most of them by name.

// Everybody who bites: "zombie".
void FurnishZombie(Object& zombie);
// Spits from its mouth: "spitter".
void FurnishSpitter(Object& zombie);
// Stands in the way; named like its picture: "barricade", "barricade_scrap".
void FurnishBlockade(Object& blockade, const std::string& picture);

// The soldier, who wears what the player has chosen.
void FurnishSoldier(Object& soldier);
