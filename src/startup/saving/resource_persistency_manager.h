#pragma once

#include "records/player/resources.h"
#include "startup/saving/persistency_manager.h"

struct ResourceSaveData : IPersistentData {
    std::vector<std::shared_ptr<ResourceAmount>> resourceAmounts;
    void Fields(FieldList& fields) override;
};

// The wallet in a dictionary.
class ResourcePersistencyManager : public IPersistencyManager {
public:
    ResourcePersistencyManager() { uniqueKey = "resources"; }

    std::shared_ptr<IPersistentData> GetPersistentData() override;
    // Kinds that the data does not name, like those that came with an update, are there with 0.
    void SetPersistentData(std::shared_ptr<IPersistentData> data) override;
};
