#pragma once

// The soldier's totals out of all bonuses, for other features.

#include "stats/owned_effects_manager.h"
