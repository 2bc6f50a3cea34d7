#pragma once

#include "framework/idle_number.h"

// Gold counted in minutes of the idle chest, at the player's stage and with his bonuses. Changes nothing.
IdleNumber CalculateEarnings(float minutes, float enemiesPerWave);

// The same for waves as his stage has them: of a fixed size, or of one that is drawn now.
IdleNumber CalculateEarnings(float minutes);
int CalculateEnemiesPerWave();
// The same without luck, for what costs money: the middle of what could be drawn.
IdleNumber CalculateSoldGold(float minutes);

// The same for waves of middling size, so that a prize is worth what was shown.
IdleNumber CalculateHoursOfGold(float hours);

IdleNumber GetStageGold();  // of one zombie of his stage, without bonuses
