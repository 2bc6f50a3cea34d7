#pragma once

#include <cmath>

#include "engine/frame.h"

// Lets the game run for this many seconds.
inline void PlayOn(double seconds, float frameSeconds = 0.01f) {
    for (long frames = std::lround(seconds / frameSeconds); frames > 0; --frames) StepFrame(frameSeconds);
}
