#pragma once

#include <utility>

#include "records/cards/cards.h"

// Copies of a card buy its levels. At the last level, they fuse into copies of the next card instead.

struct Fuses {
    struct Gain {
        std::shared_ptr<ICard> card;
        int copies;
    };
    Cards cardsToFuse;             // the cards that gave copies
    std::vector<Gain> cardsFused;  // the cards that received copies
};
// Fuses the spare copies of these cards, one card after another, and gives the results to the player. Raises
// no events and shows nothing.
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

// For one family (weapons, skills ...): fuses, buys all levels and saves. Returns what has changed.
std::pair<Fuses, Upgrades> UpgradeAllCards(const Cards& family);
// Buys the card's levels, fuses the copies that are left, and saves.
void UpgradeOneCard(const std::shared_ptr<ICard>& card);

// How many copies the card's next level takes or, at its last level, a fuse. 0 if it cannot fuse either.
int GetCopiesNeeded(const ICard& card);
// Returns whether the card has enough copies for a level or, at its last level, can fuse.
bool CanUpgrade(const ICard& card);
bool IsAnyUpgradeable(const Cards& cards);
std::string GetEffectAffix(const ICard& card);  // "HP" for armour, otherwise "ATK"
IdleNumber SumOwnedEffect(const Cards& cards);  // of the cards that the player owns, in percent
