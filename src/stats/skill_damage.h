#pragma once

#include "framework/idle_number.h"

class SkillInstance;

// Both functions use the soldier's attack and the player's bonuses as they are now.

// The damage of one hit that is not critical. Some skills divide it among several smaller hits.
IdleNumber GetTotalDamageAmount(const SkillInstance& skill);
// Damage per second. It is used to compare skills, and counts towards the player's power.
IdleNumber CalculateDPS(const SkillInstance& skill);
