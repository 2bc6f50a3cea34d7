#pragma once

#include "records/cards/cards.h"

class ShopSectionInstance;

// Both functions open the window "Results", which deals cards that the player already has.

void ShowSummonResults(const Cards& cards, ShopSectionInstance& section);  // with buttons to summon again
void ShowSimpleClaim(const Cards& cards);                                  // for a reward, with only CLOSE
