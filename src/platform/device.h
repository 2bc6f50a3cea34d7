#pragma once

#include <string>

// The device that the game runs on. A computer can pose as a phone, if its device file says so.
struct Device {
    std::string uniqueIdentifier;  // the game server recognises the player by it
    std::string model = "Computer";
    std::string operatingSystem;  // name and version
    bool isHandheld = false;
};
Device& TheDevice();

// Returns whether this text can identify a player to the game server.
bool IsIdentifier(const std::string& text);

// Reads the device's file, or creates it for a new device. Without an identifier, a new device gets a random
// one.
void OpenDevice(const std::string& file, const std::string& identifierOfNewDevice = "");
