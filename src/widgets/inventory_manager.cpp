// The window that the bag beside the purse opens: how much of each resource the player has.

#include "player/resources_manager.h"
#include "widgets/reward_tile.h"
#include "widgets/simple_panel.h"

namespace {

class InventoryManager : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Inventory", {932, 1420}, "icons/bag");
        const ScrollParts list = AddScrollList(panel, {Stretch(46, 46), Stretch(80, 30)}, 24);
        list.arrange.columns = 3;
        for (ResourceConfigurationSO* kind : AllAssets<ResourceConfigurationSO>()) {
            inventoryItemsList.push_back({kind, &AddRewardTile(list.content, kind->resourceIcon, "")});
        }
        Follow(GetWallet().OnResourcesUpdate);
    }

    void Refresh() override {
        for (const auto& [kind, amount] : inventoryItemsList) amount->text = GetOwned(kind).ToString();
    }

    struct InventoryItem {
        ResourceConfigurationSO* refResource;
        Label* amount;
    };
    std::vector<InventoryItem> inventoryItemsList;
};

const RegisteredWindow<InventoryManager> inventory("Inventory");

}  // namespace
