#pragma once

#include "cards/summons/results_window.h"
#include "records/player/resources.h"

class ShopSectionSO;

// Cards as a reward of another feature. They cost nothing, and count neither for pity points nor for a
// section's level. That feature must mark its reward as taken, and save.

// Draws each card from a random one of these sections (by default, of all sections), at that section's odds.
// Does not give the cards to the player.
Cards DrawRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections = {});
// Draws cards in the same way, gives them to the player and shows them.
void SummonRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections);
std::vector<ShopSectionSO*> ListStandardSections();  // gear, skills and companions; no tags
void SummonStandardRandomCards(int summonQuantity);

// Pays this many manuals, each for a random one of the four roles. Returns the amounts for all four, even if
// some are 0.
std::vector<ResourceAmount> SummonRandomPromotionCurrency(int quantity);
