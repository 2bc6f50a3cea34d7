#pragma once

// What every way of playing stands on: wallet, locks, game speed, sound, shakes, effects, the curtain,
// tooltips and flying rewards.
void BuildModeManagers();

// The first line of a side mode's first scene: those managers, saving, the pause handler, the landing gate
// and notices. The way in is `ChangeGameMode(mode)`, the way back `ChangeGameModeToDefault()`
// (startup/scenes/game_modes.h).
void BuildSideMode();
