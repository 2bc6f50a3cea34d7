#pragma once

#include "records/cards/cards.h"

// What the buttons on card screens do, with their sounds and windows. If a press has no effect, a notice
// says why.

bool PressUpgrade(const std::shared_ptr<ICard>& card);  // returns false if the card cannot be upgraded
void PressUpgradeAll(const Cards& family);

// For the plus and minus, EQUIP and REMOVE of a skill or companion. If all slots are taken, opens replace
// mode.
void ToggleCardEquipped(const std::shared_ptr<ICard>& card);

void TellThatCardIsUnowned();
