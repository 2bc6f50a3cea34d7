#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

// Switches and numbers that the maker changes while the game is out.

// A value reads as what the asker wants. What nobody set reads as "", false and 0.
struct RemoteValue {
    std::string text;

    bool AsBool() const;
    double AsNumber() const;
    std::int64_t AsInteger() const;
};

constexpr const char* shippedRemoteValues = "settings/remote_configuration.json";
// What such a file holds, by name. Nothing, while it has a fault.
std::map<std::string, std::string> ReadRemoteValues(const std::string& file);

// Where the values come from: the game server. While that does not answer, the last values it gave count, and
// for a new player those that the game was shipped with. An empty "Server_Url" means `serverUrl`.
void OpenRemoteConfiguration(const std::string& serverUrl, const std::string& shippedFile);

// Fetched values count once they are activated.
void FetchRemoteConfiguration(std::function<void(bool succeeded)> fetched);
const std::string& GetLastFetchStatus();  // "Success", "Failure" or "Pending"
void ActivateRemoteConfiguration(std::function<void()> activated);

RemoteValue GetRemoteValue(const std::string& key);
