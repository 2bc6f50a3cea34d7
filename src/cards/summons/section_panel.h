#pragma once

#include "engine/interface/build.h"
#include "records/cards/summons.h"

// A section in the shop, named by its title: its level, the sure card, and the three ways to summon.
void AddSectionPanel(Parent parent, ShopSectionInstance& section);
