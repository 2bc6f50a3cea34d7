#pragma once

#include <string>

#include "engine/objects/object.h"
#include "platform/services/remote_configuration.h"

// Fetches the switches and numbers that the maker can change while the game is out. Each start of the game
// asks for them anew and goes on once they are loaded.
//
//     if (RemoteConfigManager::GetValue("Mine").AsBool()) ...
class RemoteConfigManager : public Component {
public:
    // Fetches until it succeeds.
    void InitializeRemoteConfig();
    bool RemoteConfigLoaded() const { return remoteConfigLoaded; }

    // What nobody set reads as false, 0 and "".
    static RemoteValue GetValue(const std::string& key) { return GetRemoteValue(key); }
    static int GetCount(const std::string& key);  // a number, cut to a whole one

private:
    Routine Load();

    bool remoteConfigLoaded = false;
    RoutineHandle loading;
};
