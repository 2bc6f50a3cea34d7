#pragma once

#include "engine/interface/build.h"

// Adds the energy with its limit, and the time until the next point.
void AddEnergyDisplay(Parent parent, const Place& place);
// Adds the energy, parts and people, with a button that explains the bonus for rescued people.
void AddMapResources(Parent parent, const Place& place);
