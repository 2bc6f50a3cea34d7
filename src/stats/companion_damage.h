#pragma once

#include "framework/idle_number.h"

class CompanionInstance;

// Both functions use the soldier's attack and the player's bonuses as they are now.

// The damage of one hit that is not critical.
IdleNumber GetTotalAttackAmount(const CompanionInstance& companion);
// The companion's damage per second at its own attack speed. It is used to compare companions, and counts
// towards the player's power.
IdleNumber CalculateDPS(const CompanionInstance& companion);
