#pragma once

#include "cards/card_loadout.h"

// The five slots of companions: whoever sits in one fights beside the soldier.
class PlayerCompanionInventoryManager : public CardLoadout {
public:
    PlayerCompanionInventoryManager() : CardLoadout(CardKind::Companion) {}

    Details Describe(const ICard& card) const override;

private:
    void Apply() override;
};

void BuildCompanionInventory();
