#pragma once

#include "cards/card_upgrades.h"

// The window "Fused", and after its OK the window "Upgraded". One that has nothing to show is left out.
void ShowUpgradeResults(const Fuses& fuses, const Upgrades& upgrades);
