#pragma once

#include "framework/idle_number.h"

// The one number for how strong the player is: the damage that his gun, his skills and his companions can be
// expected to do in a second.
//
// On leaderboards the attack blessing does not count, which runs only for a while.
enum class PowerFor { Player, Leaderboard };
IdleNumber CalculateTotalPower(PowerFor reader);
// The player's, as screens show it: below a thousand without its fraction.
IdleNumber CalculateShownPower();
