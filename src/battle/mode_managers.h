#pragma once

// Builds the managers that every game mode needs: wallet, settings, game speed, sound, shakes, effects, the
// curtain, tooltips and flying rewards.
void BuildModeManagers();

// Call this first in the first scene of a side mode: it builds the managers above, saving, the pause handler,
// the landing gate and notices. `ChangeGameMode(mode)` enters the mode, and `ChangeGameModeToDefault()`
// leaves it (startup/scenes/game_modes.h).
void BuildSideMode();
