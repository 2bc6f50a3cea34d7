#pragma once

#include "framework/idle_number.h"

// How much attack the rescued people add, in percent. It counts in the campaign and in Special Ops.
IdleNumber GetPopulationOwnedATK();
