#pragma once

#include "engine/interface/build.h"

// Adds pointers at the edge of the screen to things that are out of sight: a survivor, an elite or boss and,
// in a defense, the base and all zombies.
void AddEdgePointers(Parent parent, Span down);
