#pragma once

#include "engine/interface/build.h"

class HordeManager;

enum class Prices { None, Shown };

// What the run has gained so far, and three cards to choose from. It comes and goes with the cards.
void AddDecisionScreen(Parent parent, HordeManager& run, const char* recoveryPeriod, Prices prices);
