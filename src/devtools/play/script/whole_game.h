#pragma once

#include <string>

// whole_game.cpp holds the commands to which the rooms add their shares: `ready`, `rich` and `play`.

// Tests that the player can get back to the main fight by touch alone, that the fight goes on, and that the
// game can be saved. Returns what fails, or an empty text.
std::string TestPlayable();
