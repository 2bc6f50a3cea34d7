#pragma once

#include <string>

// Buys once like a sensible player: presses the button of the statistic that makes him stronger for the least
// gold, or saves for it. Answers what kept the button from being pressed, or nothing.
std::string BuyOnce();
