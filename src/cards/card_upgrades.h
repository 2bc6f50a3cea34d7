#pragma once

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

// UPGRADE ALL on one family (weapons, skills ...): fuses, buys all levels, saves, and shows what came of it.
void UpgradeAllCards(const Cards& family);
// UPGRADE on one card: buys its levels, then fuses what is left.
void UpgradeOneCard(const std::shared_ptr<ICard>& card);

// It has the copies for a level; at its last level, for a fuse.
bool CanUpgrade(const ICard& card);
bool IsAnyUpgradeable(const Cards& cards);
std::string ExplainNoUpgrade(const ICard& card);  // for a press on the grey button
std::string GetEffectAffix(const ICard& card);    // "HP" for armour, else "ATK"
IdleNumber SumOwnedEffect(const Cards& cards);    // of those obtained, in percent
