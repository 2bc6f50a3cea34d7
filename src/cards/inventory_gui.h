#pragma once

#include "engine/interface/build.h"
#include "records/cards/cards.h"

// Adds a page with the slots, the total effect, the cards, UPGRADE ALL and SUMMON, for the `CardLoadout` of
// this kind. It fills its parent.
void AddLoadoutPage(Parent parent, CardKind kind);
