#pragma once

#include "records/player/resources.h"
#include "widgets/pieces.h"

class InventoryItem : public Component {
public:
    Label* amount = nullptr;
    Image* imageItem = nullptr;
    ResourceConfigurationSO* refResource = nullptr;

    void SetItem(ResourceConfigurationSO* kind, const std::string& amountText);
};

// Everything the player owns, behind the bag beside the purse.
class InventoryManager : public Component {
public:
    Object* inventoryParent = nullptr;
    Template inventoryItemPrefab;
    std::vector<InventoryItem*> inventoryItemsList;
    std::vector<ResourceConfigurationSO*> resourcesToShow;
    ViewContainer* inventoryContainer = nullptr;
    Ref<Button> openInvButton;  // stands on another screen
    Button* closeInvButton = nullptr;

    ViewContainer& InventoryContainer() const { return *inventoryContainer; }

    void Open();
    void Close();
    void SetInventory();
    void RefreshInventory();

    void Start() override;
};
