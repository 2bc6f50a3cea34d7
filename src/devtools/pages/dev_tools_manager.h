#pragma once

#include "widgets/canvas_order.h"

namespace canvas_order {
constexpr int developerWindow = video + 100;  // above the whole game, except for the fader
constexpr int builder = developerWindow + 10;
}  // namespace canvas_order

// Shows the developers' window over the game until it ends, and enables the developers' keys and builders.
void StartDeveloperTools();
