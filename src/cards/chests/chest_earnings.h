#pragma once

#include "framework/idle_number.h"

// Returns the gold that the idle chest earns in this time, at the player's stage and with his bonuses. Does
// not pay it.
IdleNumber CalculateEarnings(float minutes, float enemiesPerWave);

// Uses the wave size of the player's stage. If that size is not fixed, each call draws one at random.
IdleNumber CalculateEarnings(float minutes);
int CalculateEnemiesPerWave();
// Uses the average wave size, so that what is sold for money does not depend on luck.
IdleNumber CalculateSoldGold(float minutes);

// Returns the gold for this many hours. Uses the difficulty's average wave size, so that a prize is worth
// what was shown.
IdleNumber CalculateHoursOfGold(float hours);

IdleNumber GetStageGold();  // for one zombie of the player's stage, without bonuses
