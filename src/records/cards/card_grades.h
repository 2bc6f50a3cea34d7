#pragma once

#include "records/cards/cards.h"

// Fuses lead from grade to grade, so each grade of a rarity has one card of a kind and type, from 1 without a
// gap. Complains where it is not so.
void CheckGrade(const ICardModel& model, const ContentComplaint& complain);
