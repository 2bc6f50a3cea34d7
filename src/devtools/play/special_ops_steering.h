#pragma once

#include "engine/objects/routine.h"

// How the simulated player holds the stick in Special Ops.

enum class Thumb {
    Practised,
    Ordinary,  // reacts late, and stops now and then to look around
    Clumsy,    // reacts late, and stands still half of the time
};

// Steers until the stick is taken away, or for this many seconds.
Routine SteerRun(float longestSeconds, Thumb skill);
