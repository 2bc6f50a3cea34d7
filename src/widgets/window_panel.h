#pragma once

#include "engine/interface/build.h"

// The two things that make something look like a window. `AddWindow` (pieces.h) puts them together.

// A panel with a bright rim, which floats over its own shadow.
Frame& AddWindowPanel(Parent parent, const Place& place);

// The band of a title. Its two tails stand out beyond the place, and follow the frame's colour.
Frame& AddRibbon(Parent parent, const Place& place, Color color);
