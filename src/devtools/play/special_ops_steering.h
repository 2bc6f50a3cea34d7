#pragma once

#include "engine/objects/routine.h"

// How the person behind `play` holds the stick in Special Ops.

// Until the stick is taken from him, or for so long.
Routine SteerRun(float longestSeconds);
