#pragma once

#include "widgets/canvas_order.h"

namespace canvas_order {
constexpr int developerWindow = video + 100;  // over all but the fader
constexpr int builder = developerWindow + 10;
}  // namespace canvas_order

// Lays the developers' window over the game for the whole run, and lets their keys and builders work.
void StartDeveloperTools();
