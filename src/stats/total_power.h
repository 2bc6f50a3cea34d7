#pragma once

#include "framework/idle_number.h"

// A single number for how strong the player is: the damage that the gun, skills and companions are expected
// to do in a second.
//
// On leaderboards, the gun's damage does not include the attack blessing, which only lasts for a while.
enum class PowerFor { Player, Leaderboard };
IdleNumber CalculateTotalPower(PowerFor reader);
// The player's power, as screens show it: below a thousand, without a fraction.
IdleNumber CalculateShownPower();
