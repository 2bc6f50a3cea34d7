#pragma once

#include "records/player/resources.h"
#include "startup/saving/persistency_manager.h"

struct ResourceSaveData : IPersistentData {
    std::vector<std::shared_ptr<ResourceAmount>> resourceAmounts;
    void Fields(FieldList& fields) override;
};

// Saves the wallet in a dictionary.
class ResourcePersistencyManager : public IPersistencyManager {
public:
    ResourcePersistencyManager() { uniqueKey = "resources"; }

    std::shared_ptr<IPersistentData> GetPersistentData() override;
    // Resources that are missing from the data, such as those added by an update, are set to 0.
    void SetPersistentData(std::shared_ptr<IPersistentData> data) override;
};
