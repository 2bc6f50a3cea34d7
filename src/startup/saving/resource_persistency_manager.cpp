#include "startup/saving/resource_persistency_manager.h"

#include "records/shared.h"

void ResourceSaveData::Fields(FieldList& fields) { fields("resourceAmounts", resourceAmounts); }

std::shared_ptr<IPersistentData> ResourcePersistencyManager::GetPersistentData() {
    auto data = std::make_shared<ResourceSaveData>();
    data->resourceAmounts = Shared<ResourceInstanceListSO>().GetItems();
    return data;
}

void ResourcePersistencyManager::SetPersistentData(std::shared_ptr<IPersistentData> data) {
    auto& wallet = Shared<ResourceInstanceListSO>();
    wallet.Clear();
    wallet.Complete();
    const auto save = std::dynamic_pointer_cast<ResourceSaveData>(data);
    if (!save) return;
    for (const auto& amount : save->resourceAmounts) {
        if (ResourceAmount* held = wallet.Find(amount->GetModel())) *held = *amount;
    }
}
