#pragma once

// How often a second the game is drawn, as the player's switch and the device say. A phone draws 30 pictures
// a second to spare its battery, unless the player wants 60.
void ApplyFrameRate();
