#pragma once

#include "records/cards/cards.h"

// The player's collection of one kind, in its order, never obtained cards included.
Cards GetPlayerCards(CardKind kind);
// The player's own card of this model, or none.
std::shared_ptr<ICard> FindPlayerCard(const ICardModel* model);
