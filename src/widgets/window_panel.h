#pragma once

#include "engine/interface/build.h"

// The two parts that give a window its look. `AddWindow` (pieces.h) puts them together.

// Adds a panel with a bright rim, which casts a shadow.
Frame& AddWindowPanel(Parent parent, const Place& place);

// Adds the ribbon for a title. Its two tails extend beyond `place`, and follow the frame's colour.
Frame& AddRibbon(Parent parent, const Place& place, Color color);
