#pragma once

#include <string>

// whole_game.cpp holds the commands to which every room adds its share: `ready`, `rich` and `play`.

// By touch alone the player gets back to the main fight, it runs, and a save succeeds. Answers what does not
// hold, or nothing.
std::string TestPlayable();
