#pragma once

#include "records/modes/mine.h"

// What came out of a tile, for whoever shows it.
struct TileLoot {
    ResourceConfigurationSO* kind = nullptr;  // none: a card
    std::string picture;
    std::string amount;  // empty where it goes without a word
    int pieces = 1;      // that fly
};

// Pays what a broken tile of this kind holds.
std::vector<TileLoot> GiveRewardToPlayer(const MineTileSO& tile);
