#include "characters/companions/player_companion_inventory_manager.h"

#include "battle/units/companions_manager.h"
#include "cards/inventory_gui.h"
#include "engine/objects/create_manager.h"
#include "records/characters/companions.h"
#include "stats/companion_damage.h"
#include "widgets/page_tabs.h"

namespace {

class PlayerCompanionInventoryGUI : public Component {
    void Wake() override { AddLoadoutPage(*this, CardKind::Companion); }
};
const RegisteredPrefab companionsPage("companions_page", FurnishWith<PlayerCompanionInventoryGUI>);

}  // namespace

CardLoadout::Details PlayerCompanionInventoryManager::Describe(const ICard& card) const {
    return {.dps = "DPS: " + CalculateDPS(static_cast<const CompanionInstance&>(card)).ToString()};
}

void PlayerCompanionInventoryManager::Apply() {
    if (auto* companions = Singleton<CompanionsManager>::get()) companions->UpdateGameplayCompanions();
}

void BuildCompanionInventory() { CreateManager<PlayerCompanionInventoryManager>("Companion inventory"); }
