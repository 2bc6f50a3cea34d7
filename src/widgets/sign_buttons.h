#pragma once

#include "engine/interface/build.h"

// Small buttons with one sign, whose size depends on the width of `place`. That width must not stretch.

// The red cross: closes a window, or leaves a mode.
Button& AddCrossButton(Parent parent, const std::string& name, const Place& place);
// The "i" that leads to an explanation.
Button& AddInfoButton(Parent parent, const std::string& name, const Place& place,
                      Color color = theme::action);
