#pragma once

#include "cards/card_loadout.h"

// The five slots of companions. A companion in a slot fights beside the soldier.
class PlayerCompanionInventoryManager : public CardLoadout {
public:
    PlayerCompanionInventoryManager() : CardLoadout(CardKind::Companion) {}

    Details Describe(const ICard& card) const override;

private:
    void Apply() override;
};

void BuildCompanionInventory();
