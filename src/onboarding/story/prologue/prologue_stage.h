#pragma once

#include "engine/objects/object.h"

// The prologue has no menus below its fight: the street fills the whole screen.

// How much lower than in other fights the street lies, in screen units.
float GetStageShift();

// Widens the fight's camera, and sets a burning sky above the street and rubble before it.
void BuildPrologueStage(Object& parent);

// The last camp with its people. It is as long as the soldier runs in the opening, and ends with its gate.
Object& CreateSoldierBase();

// They overtake the soldier, and are gone. They belong to `owner`, who stands in the middle of the world.
void SendHelicopters(Component& owner);
void SendTank(Component& owner);
