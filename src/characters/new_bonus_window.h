#pragma once

#include "framework/idle_number.h"

class OwnedEffectCharacter;

// Tells of a bonus that the hero in use has just won. A second one takes the place of the first.
void ShowNewBonus(const OwnedEffectCharacter* effect, IdleNumber percentage);
