#pragma once

#include <string>

// Buys once like a sensible player: presses the button of the statistic that makes him stronger for the least
// gold, or saves for it. Answers what kept the button from being pressed, or nothing.
std::string BuyOnce();
// Closes the tips after a defeat; tries a lost boss again once he is stronger than at the last try.
std::string RetryOnce();
