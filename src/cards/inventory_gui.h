#pragma once

#include "engine/interface/build.h"
#include "records/cards/cards.h"

// Slots, total effect, all cards, UPGRADE ALL and SUMMON, for the `CardLoadout` of this kind. Fills its
// parent.
void AddLoadoutPage(Parent parent, CardKind kind);
