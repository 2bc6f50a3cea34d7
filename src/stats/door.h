#pragma once

// The soldier's totals out of all bonuses, and what gold makes of them, for other features.

#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/total_power.h"
