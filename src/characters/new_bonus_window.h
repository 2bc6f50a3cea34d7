#pragma once

#include "framework/idle_number.h"

class OwnedEffectCharacter;

// Shows a bonus that the hero in use has just unlocked. A second bonus replaces the first.
void ShowNewBonus(const OwnedEffectCharacter* effect, IdleNumber percentage);
