#pragma once

// Whenever the player's total power changes, the new figure jumps up for a moment with what was gained or
// lost. It lies over all tabs and windows: that is where most of his power comes from.
void BuildTotalPowerPopup();
