#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

// Switches and numbers that the game's makers can change after the release.

// A value can be read as any of these types. One that was never set reads as "", false or 0.
struct RemoteValue {
    std::string text;

    bool AsBool() const;
    double AsNumber() const;
    std::int64_t AsInteger() const;
};

constexpr const char* shippedRemoteValues = "settings/remote_configuration.json";
// Returns the values in a file like this one, by name. If the file has a fault, returns none.
std::map<std::string, std::string> ReadRemoteValues(const std::string& file);

// Sets the game server that the values are fetched from. If it does not answer, the game uses the last values
// that it got or, for a new player, those that it was shipped with. An empty "Server_Url" means `serverUrl`.
void OpenRemoteConfiguration(const std::string& serverUrl, const std::string& shippedFile);

// Fetched values take effect only once they are activated.
void FetchRemoteConfiguration(std::function<void(bool succeeded)> fetched);
const std::string& GetLastFetchStatus();  // "Success", "Failure" or "Pending"
void ActivateRemoteConfiguration(std::function<void()> activated);

RemoteValue GetRemoteValue(const std::string& key);
