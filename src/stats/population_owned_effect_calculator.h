#pragma once

#include "framework/idle_number.h"

// How much attack the rescued people add, in percent.
IdleNumber GetPopulationOwnedATK();
