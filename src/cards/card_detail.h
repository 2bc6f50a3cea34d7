#pragma once

#include "records/cards/cards.h"

// Opens the window "Card detail" with one skill or companion. Its arrows step through `otherCards`, and start
// again after the last one.
void ShowCardDetail(const std::shared_ptr<ICard>& selectedCard, const Cards& otherCards);
