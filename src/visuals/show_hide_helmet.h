#pragma once

#include "engine/objects/event.h"

class CharacterUnitSO;
class GearPlayerConfiguration;
class GearSO;

// Whether the hero is shown with the equipped helmet, or with his own hair and hat. The player chooses this.
// It is kept on the device, and changes nothing but the look.
bool IsHelmetShown();
void SetHelmetVisual(bool show);
Event<>& OnHelmetHide();  // raised by `SetHelmetVisual`

// The weapon and the helmet that the hero is shown with, or null.
const GearSO* FindWornWeapon(const GearPlayerConfiguration& gear);
const GearSO* FindShownHelmet(const GearPlayerConfiguration& gear);

// Returns whether this hero still swings a walking cane: in the alternative cast, the grandmother does so
// until she finds her first gun.
bool SwingsWalkingCane(const CharacterUnitSO& hero);
