#pragma once

#include "records/cards/cards.h"

// For the SUMMON buttons of the inventories, which ask with any card of their family.

bool IsSummonUnlocked(const ICard& card);
// Opens the shop at the card's section; while that is locked, says what opens it.
void GoToShop(const ICard& card);
