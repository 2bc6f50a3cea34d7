#pragma once

#include "engine/objects/routine.h"

// Four panels over the whole screen that tell what summons are good for. Ends when they are gone again.
Routine PlayGearComic();
