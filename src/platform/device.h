#pragma once

#include <string>

// The phone that the game runs on. A computer plays the part of one: its file says which.
struct Device {
    std::string uniqueIdentifier;  // stays the same; the game server knows the player by it
    std::string model = "Computer";
    std::string operatingSystem;  // name and version
    bool isHandheld = false;
    bool isInternetReachable = true;
};
Device& TheDevice();

// Whether a game server can know a player by this.
bool IsIdentifier(const std::string& text);

// Reads the file, or begins it for a new device. Without an identifier a new device gets a random one.
void OpenDevice(const std::string& file, const std::string& identifierOfNewDevice = "");
