#pragma once

#include "engine/geometry.h"
#include "engine/objects/routine.h"

// Shows the shadow of a plane that crosses `view`, and bombs that fall all over it. Ends when they explode.
// It does no damage itself.
Routine SendBomber(Rect view);
