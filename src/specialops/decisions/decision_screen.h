#pragma once

#include "engine/interface/build.h"

class HordeManager;

enum class Prices { None, Shown };

// Adds the screen that shows what the run has gained so far, and three cards to choose from. It appears and
// disappears with the cards.
void AddDecisionScreen(Parent parent, HordeManager& run, const char* recoveryPeriod, Prices prices);
