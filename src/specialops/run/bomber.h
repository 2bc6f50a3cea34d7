#pragma once

#include "engine/geometry.h"
#include "engine/objects/routine.h"

// A plane's shadow crosses what is seen, and bombs fall all over it. Ends as they burst; it hurts nobody.
Routine SendBomber(Rect view);
