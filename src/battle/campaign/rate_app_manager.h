#pragma once

// Asks once, after a boss has fallen, whether the player would rate the game.
void BuildRatePrompt();
