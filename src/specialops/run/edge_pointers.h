#pragma once

#include "engine/interface/build.h"

// At the edge of the screen, they point at what matters and is out of sight: a survivor, a boss, and in a
// defense the base and whoever is at its walls.
void AddEdgePointers(Parent parent, Span down);
