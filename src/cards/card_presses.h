#pragma once

#include "records/cards/cards.h"

// What the buttons of all card screens do: with their sounds and windows, or with the reason why not.

bool PressUpgrade(const std::shared_ptr<ICard>& card);  // answers whether anything came of it
void PressUpgradeAll(const Cards& family);

// A plus, a minus, EQUIP and REMOVE of a skill or companion. With all slots taken it opens replace mode.
void ToggleCardEquipped(const std::shared_ptr<ICard>& card);

void TellThatCardIsUnowned();
