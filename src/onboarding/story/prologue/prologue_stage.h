#pragma once

#include "engine/objects/object.h"

// The prologue has no menus below its fight: the street fills the whole screen.

// Returns how much lower the street is than in other fights, in screen units.
float GetStageShift();
void FillScreenWithFight();

// Adds a burning sky above the street, and rubble in front of it.
void BuildPrologueStage(Object& parent);

// Creates the last camp with its people. It is as long as the soldier's opening run, and ends with a gate.
Object& CreateSoldierBase();

// The vehicles overtake the soldier and disappear. Their parent, `owner`, must be at the world's origin.
void SendHelicopters(Component& owner);
void SendTank(Component& owner);
