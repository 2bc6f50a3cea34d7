#pragma once

#include "framework/idle_number.h"

// Gold counted in minutes of the idle chest, at the player's stage and with his bonuses. Changes nothing.
IdleNumber CalculateEarnings(float minutes, float enemiesPerWave);

// The same for waves as his stage has them: of a fixed size, or of one that is drawn now.
IdleNumber CalculateEarnings(float minutes);
int CalculateEnemiesPerWave();

IdleNumber GetStageGold();  // of one zombie of his stage, without bonuses
