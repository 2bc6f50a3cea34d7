#pragma once

// When the player's total power changes on the main screen, the new number pops up for a moment, with what
// was gained or lost. It appears above all tabs and windows, because most power is gained there.
void BuildTotalPowerPopup();
