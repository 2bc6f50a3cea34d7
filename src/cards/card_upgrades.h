#pragma once

#include <utility>

#include "records/cards/cards.h"

// Copies become levels; those of a card at its last level become copies of the next card.

struct Fuses {
    struct Gain {
        std::shared_ptr<ICard> card;
        int copies;
    };
    Cards cardsToFuse;             // those that gave
    std::vector<Gain> cardsFused;  // and what came of each
};
// Fuses all that the cards can spare, in their order, into the player's cards. Shows and tells nothing.
Fuses FuseCards(const Cards& cards);

struct Upgrades {
    struct Step {
        std::shared_ptr<ICard> card;
        int previousLevel, nextLevel;
    };
    std::vector<Step> steps;
    std::string affix;         // "ATK" or "HP"
    IdleNumber before, after;  // what owning the whole family adds, in percent
};

// Of one family (weapons, skills ...): fuses, buys all levels and saves. Answers what came of it.
std::pair<Fuses, Upgrades> UpgradeAllCards(const Cards& family);
// Buys its levels, fuses what is left and saves.
void UpgradeOneCard(const std::shared_ptr<ICard>& card);

// It has the copies for a level; at its last level, for a fuse.
bool CanUpgrade(const ICard& card);
bool IsAnyUpgradeable(const Cards& cards);
std::string GetEffectAffix(const ICard& card);  // "HP" for armour, else "ATK"
IdleNumber SumOwnedEffect(const Cards& cards);  // of those obtained, in percent
