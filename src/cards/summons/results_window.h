#pragma once

#include "records/cards/cards.h"

class ShopSectionInstance;

// The window "Results" deals cards that the player has got already.

void ShowSummonResults(const Cards& cards, ShopSectionInstance& section);  // offers to summon there again
void ShowSimpleClaim(const Cards& cards);                                  // a reward: only CLOSE
