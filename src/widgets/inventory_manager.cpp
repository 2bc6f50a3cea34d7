#include "widgets/inventory_manager.h"

#include "engine/interface/screens.h"
#include "player/resources_manager.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/sounds.h"
#include "widgets/tooltips.h"

namespace {

void FurnishItem(Object& item) {
    item.Add<Box>().SetPlace(At(0, 0, 264, 214));
    InventoryItem& added = item.Add<InventoryItem>();
    Frame& card = AddFrame(item, Fill(), frames::panel, theme::card, 0.72f);
    added.imageItem = &AddImage(card, {Stretch(14, 14), Top(24, 116)}, "");  // as wide to touch
    added.imageItem->GetObject().Add<TooltipOrigin>();
    added.amount = &AddLabel(card, {Stretch(14, 14), Bottom(18, 46)}, "", theme::amount, Align::Center);
}

void Build(Object& screen) {
    InventoryManager& manager = screen.Add<InventoryManager>();
    manager.resourcesToShow = AllAssets<ResourceConfigurationSO>();
    manager.inventoryItemPrefab = FurnishItem;

    const WindowParts window = AddWindow(screen, "Inventory", {932, 1300}, "icons/bag");
    manager.inventoryContainer = &window.view;
    manager.closeInvButton = &window.close;
    const ScrollParts list = AddScrollList(window.panel, {Stretch(46, 46), Stretch(80, 30)}, 24);
    list.arrange.columns = 3;
    manager.inventoryParent = &list.content;
}

const RegisteredScreen inventory("Inventory", Build);

}  // namespace

void InventoryItem::SetItem(ResourceConfigurationSO* kind, const std::string& amountText) {
    refResource = kind;
    imageItem->picture = kind->resourceIcon;
    amount->text = amountText;
}

void InventoryManager::Start() {
    if (openInvButton) openInvButton->OnClick.Add(*this, &InventoryManager::Open);
    closeInvButton->OnClick.Add(*this, &InventoryManager::Close);
    SetInventory();
    auto* resources = Singleton<ResourcesManager>::get();
    if (resources) resources->OnResourcesUpdate.Add(*this, &InventoryManager::RefreshInventory);
}

void InventoryManager::Open() {
    PlayOpenMenuAudio();
    DrawCurtain(Darkness::Middle, GetObject().Get<Canvas>()->sortOrder);
    inventoryContainer->Show();
}

void InventoryManager::Close() {
    PlayCloseMenuAudio();
    DrawCurtain(Darkness::None);
    inventoryContainer->Hide();
}

void InventoryManager::SetInventory() {
    for (ResourceConfigurationSO* kind : resourcesToShow) {
        const ResourceAmount* held = ResourcesManager::Wallet().Find(kind);
        if (!held) continue;
        auto* item = Create(kind->ID, inventoryParent, inventoryItemPrefab).Get<InventoryItem>();
        item->SetItem(kind, held->ToString());
        inventoryItemsList.push_back(item);
    }
}

void InventoryManager::RefreshInventory() {
    for (InventoryItem* item : inventoryItemsList) {
        const ResourceAmount* held = ResourcesManager::Wallet().Find(item->refResource);
        if (held) item->SetItem(item->refResource, held->ToString());
    }
}
