#pragma once

#include "engine/interface/build.h"

// Energy against its limit, and the time to the next.
void AddEnergyDisplay(Parent parent, const Place& place);
// The same beside parts and people, with the way to what the people bring.
void AddMapResources(Parent parent, const Place& place);
