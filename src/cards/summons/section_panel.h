#pragma once

#include "engine/interface/build.h"
#include "records/cards/summons.h"

// Adds the panel of a section in the shop, named after the section's title. It has the level, the guaranteed
// card, and the three ways to summon.
void AddSectionPanel(Parent parent, ShopSectionInstance& section);
