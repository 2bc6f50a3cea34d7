#pragma once

#include <map>
#include <string>

#include "engine/content/field_list.h"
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
    static int GetCount(const std::string& key);  // a whole number from 0 to `mostTold`

private:
    Routine Load();

    bool remoteConfigLoaded = false;
    RoutineHandle loading;
};

// What the game is shipped with, by name: content that counts on a value is checked against it. Nothing on a
// server, whose operator changes the values as he likes.
const std::map<std::string, std::string>& GetShippedRemoteValues();

// For the `Fields` of content that names a switch. A misspelt one would keep its feature closed.
void CheckRemoteSwitch(FieldList& fields, const char* field, const std::string& name);
