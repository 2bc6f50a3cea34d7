#pragma once

#include "records/cards/cards.h"

// Fusing copies of a card gives the card of the next grade. So within a rarity, each kind and type needs
// exactly one card of every grade, from 1 without a gap. Calls `complain` if this is not so.
void CheckGrade(const ICardModel& model, const ContentComplaint& complain);
