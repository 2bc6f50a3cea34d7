#pragma once

#include <string>

#include "engine/objects/object.h"
#include "same_state.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"

// Lets the main mode save into memory. If the app were killed, it would restart with what is stored here.
class DeviceInMemory : public IPersistencyImplementationSO {
public:
    DeviceInMemory() {
        Create("Saves", nullptr, [this](Object& object) {
            codec = &object.Add<OptimizedPersistenceManager>();
            auto& saves = object.Add<PersistencyManager>();
            saves.persistenceImplementation = this;
            saves.databaseSave = false;
            saves.allowSave = true;
        });
    }

    // Returns whether the game has saved since the last `Forget`, and nothing has changed after that.
    bool HoldsEverything() const {
        return HoldTheSameState(text, codec->GeneratePersistanceSaveDataString());
    }
    void Forget() { text.clear(); }

    StoredText GetKeyFromPersistence(const std::string&) const override { return {true, text}; }
    void SaveKeyIntoPersistence(const std::string& saved, const std::string&, Stored done) override {
        text = saved;
        done(true);
    }
    void DeleteAll() override { Forget(); }
    void KeepBackup(const std::string&, const std::string&) const override {}

private:
    OptimizedPersistenceManager* codec = nullptr;
    std::string text;
};
