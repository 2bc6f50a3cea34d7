#pragma once

#include "engine/objects/event.h"
#include "framework/single_copy.h"
#include "startup/save_storage.h"

// The one owner of loading, saving and deleting the player's state.
class PersistencyManager : public SingleCopy<PersistencyManager> {
public:
    IPersistencyImplementationSO* persistenceImplementation = nullptr;  // where the device keeps its copy
    bool allowSave = false;                                             // the master switch of every save
    // The server says that these resets are due. Who applies one clears its mark.
    bool dailyReset = false, weeklyReset = false, monthlyReset = false, yearlyReset = false;
    Event<> OnAllDataDeleted, OnAllDataLoaded, OnSaveCompleted;

    void Wake() override;

    StoredText GetKeyFromPersistence(const std::string& key) const;
    void DeleteAll();
};
