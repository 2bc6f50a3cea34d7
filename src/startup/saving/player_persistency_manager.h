#pragma once

#include "startup/saving/persistency_manager.h"

// Saves the player in a dictionary, as the codec's text, so that the content of a save is defined in one
// place. That text also includes the wallet and the mine.
class PlayerPersistencyManager : public IPersistencyManager {
public:
    PlayerPersistencyManager() { uniqueKey = "player"; }

    std::shared_ptr<IPersistentData> GetPersistentData() override;
    // Without data, starts a new player.
    void SetPersistentData(std::shared_ptr<IPersistentData> data) override;
};
