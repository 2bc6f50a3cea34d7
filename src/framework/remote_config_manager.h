#pragma once

#include <map>
#include <string>

#include "engine/content/field_list.h"
#include "engine/objects/object.h"
#include "platform/services/remote_configuration.h"

// Fetches the switches and numbers that the developers can change after the game's release. The game fetches
// them at every start, and waits until they are loaded.
//
//     if (RemoteConfigManager::GetValue("Mine").AsBool()) ...
class RemoteConfigManager : public Component {
public:
    // Fetches the values. If that fails, tries again until it succeeds.
    void InitializeRemoteConfig();
    bool RemoteConfigLoaded() const { return remoteConfigLoaded; }

    // Values that nobody has set read as false, 0 or "".
    static RemoteValue GetValue(const std::string& key) { return GetRemoteValue(key); }
    static int GetCount(const std::string& key);  // a whole number from 0 to `mostTold`

private:
    Routine Load();

    bool remoteConfigLoaded = false;
    RoutineHandle loading;
};

// Returns the values that the game is shipped with, by name, to check content that refers to them. The map is
// empty on a server, whose operator may change the values.
const std::map<std::string, std::string>& GetShippedRemoteValues();

// Call this in the `Fields` of content that names a switch. A misspelt name would keep the feature closed.
void CheckRemoteSwitch(FieldList& fields, const char* field, const std::string& name);
