#pragma once

#include "cards/summons/results_window.h"
#include "records/player/resources.h"

class ShopSectionSO;

// Cards as the reward of another feature: no price, no pity points, no progress of a section. The feature
// marks its reward as taken and saves.

// Each from one of these sections by chance (none named: of all), at that section's odds. Gives them to
// nobody.
Cards DrawRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections = {});
// Draws them, gives them to the player and shows them.
void SummonRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections = {});
std::vector<ShopSectionSO*> ListStandardSections();  // gear, skills and companions; no tags
void SummonStandardRandomCards(int summonQuantity);

// Spreads so many manuals over the four roles by chance and pays them. Answers all four, also those of 0.
std::vector<ResourceAmount> SummonRandomPromotionCurrency(int quantity);
