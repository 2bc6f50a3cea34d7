#pragma once

#include "records/cards/cards.h"

// Opens the window "Card detail" with one skill or companion; its arrows lead through `otherCards` and round
// again.
void ShowCardDetail(const std::shared_ptr<ICard>& selectedCard, const Cards& otherCards);
