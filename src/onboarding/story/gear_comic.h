#pragma once

#include "engine/objects/routine.h"

// Explains in four panels, over the whole screen, what summons are good for. Ends when the panels are gone.
Routine PlayGearComic();
