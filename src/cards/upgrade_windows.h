#pragma once

#include "cards/card_upgrades.h"

// Opens the window "Fused" and, after its OK, the window "Upgraded". Skips a window that has nothing to show.
void ShowUpgradeResults(const Fuses& fuses, const Upgrades& upgrades);
