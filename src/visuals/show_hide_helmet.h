#pragma once

#include "engine/objects/event.h"

class GearPlayerConfiguration;
class GearSO;

// Whether the hero is seen with the helmet that he has equipped, or with his own hair and hat. The player's
// choice, kept on the device; it changes nothing but the look.
bool IsHelmetShown();
void SetHelmetVisual(bool show);
Event<>& OnHelmetHide();  // the choice has changed, either way

// What he is seen with, or none.
const GearSO* FindWornWeapon(const GearPlayerConfiguration& gear);
const GearSO* FindShownHelmet(const GearPlayerConfiguration& gear);
