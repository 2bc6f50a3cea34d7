#pragma once

// The two builders (devtools/builders/) are scenes of their own. They lie over whatever else is loaded, until
// they are closed.
constexpr char modularCharacterScene[] = "SoldierBuilder";
constexpr char modularZombieScene[] = "ZombieBuilder";

// Before this nobody can load them.
void RegisterBuilderScenes();
bool IsAnyBuilderOpen();
