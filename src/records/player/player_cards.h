#pragma once

#include "records/cards/cards.h"

// All cards of one kind, in the order of the collection. Includes cards that the player has never obtained.
Cards GetPlayerCards(CardKind kind);
// The player's card of this model, even if it was never obtained, or null.
std::shared_ptr<ICard> FindPlayerCard(const ICardModel* model);
