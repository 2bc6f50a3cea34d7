#pragma once

#include "records/player/player_cards.h"

// Of all the gear, skills and companions that the player has.
inline int CountCopies() {
    int copies = 0;
    for (const CardKind kind : {CardKind::Gear, CardKind::Skill, CardKind::Companion}) {
        for (const auto& card : GetPlayerCards(kind)) copies += card->Level->currentAmount;
    }
    return copies;
}
