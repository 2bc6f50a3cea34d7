#pragma once

// The two builders (devtools/builders/) are scenes that cover everything else until they are closed.
constexpr char modularCharacterScene[] = "SoldierBuilder";
constexpr char modularZombieScene[] = "ZombieBuilder";

// Call this before loading either scene.
void RegisterBuilderScenes();
bool IsAnyBuilderOpen();
