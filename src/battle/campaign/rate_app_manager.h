#pragma once

// Asks the player once, after a boss is defeated, to rate the game.
void BuildRatePrompt();
