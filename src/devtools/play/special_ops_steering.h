#pragma once

#include "engine/objects/routine.h"

// How the person behind `play` holds the stick in Special Ops.

enum class Thumb {
    Practised,
    Clumsy,  // he reacts late, and stands still half of the time
};

// Until the stick is taken from him, or for so long.
Routine SteerRun(float longestSeconds, Thumb skill);
