#pragma once

#include "framework/idle_number.h"

class CompanionInstance;

// Both follow the soldier's attack and the player's bonuses as they are at this moment.

// One hit, before it may turn out critical.
IdleNumber GetTotalAttackAmount(const CompanionInstance& companion);
// Damage a second at his own pace, by which companions are compared and count for the player's power.
IdleNumber CalculateDPS(const CompanionInstance& companion);
