#pragma once

#include "records/modes/mine.h"

// What came out of a tile, for the effects that show it.
struct TileLoot {
    ResourceConfigurationSO* kind = nullptr;  // null: a card
    std::string picture;
    std::string amount;  // empty: no text is shown
    int pieces = 1;      // decides how many pieces fly
};

// Pays what a broken tile of this kind contains.
std::vector<TileLoot> GiveRewardToPlayer(const MineTileSO& tile);
