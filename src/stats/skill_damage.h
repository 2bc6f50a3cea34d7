#pragma once

#include "framework/idle_number.h"

class SkillInstance;

// Both follow the soldier's attack and the player's bonuses as they are at this moment.

// One hit, before it may turn out critical.
IdleNumber GetTotalDamageAmount(const SkillInstance& skill);
// Damage a second, by which skills are compared and count for the player's power.
IdleNumber CalculateDPS(const SkillInstance& skill);
