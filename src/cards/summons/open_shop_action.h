#pragma once

#include "records/cards/cards.h"

// For the SUMMON buttons of the inventories. `card` may be any card of the family that they show.

bool IsSummonUnlocked(const ICard& card);
// Opens the shop at the card's section. If that is locked, a notice says what unlocks it.
void GoToShop(const ICard& card);
