#pragma once

#include "framework/idle_number.h"

// The percent of attack that the rescued people bring: in the campaign, and in Special Ops.
IdleNumber GetPopulationOwnedATK();
