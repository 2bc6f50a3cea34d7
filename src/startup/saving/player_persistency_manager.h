#pragma once

#include "startup/saving/persistency_manager.h"

// The player in a dictionary. He is kept as the codec's text, so that what a save holds stands in one place;
// that text tells of his wallet and mine too.
class PlayerPersistencyManager : public IPersistencyManager {
public:
    PlayerPersistencyManager() { uniqueKey = "player"; }

    std::shared_ptr<IPersistentData> GetPersistentData() override;
    // Without data, a new player begins.
    void SetPersistentData(std::shared_ptr<IPersistentData> data) override;
};
