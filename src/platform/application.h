#pragma once

#include <string>

// The app among the others on the device: what it is called, and what it asks of the system.
struct Application {
    std::string version = "7";  // a whole number that grows with every release
    std::string identifier = "com.tarsel.rotvane";
    std::string dataFolder = "data";  // for the player's files
    std::string contentFolder;        // what the game has loaded, and where the builders save

    // Wishes that the main loop grants.
    int targetFrameRate = 0;  // pictures a second; 0: as many as the display shows
    bool keepsScreenOn = false;
    bool movesToBack = false;
    bool quits = false;
};
Application& TheApplication();

// The path of one of the game's own files or folders, like "content": from the nearest folder above the
// program that holds a game, wherever it was started.
std::string FindGameFile(const std::string& name);
// Where the player's files are unless he names a folder: among the user's data, or in a "data" beside the
// game where there is one.
std::string FindUsualDataFolder();

// With the system's browser. Without a window the address is only kept, for play scripts.
void OpenUrl(const std::string& url);
const std::string& GetLastOpenedUrl();

void CopyToClipboard(const std::string& text);
const std::string& GetLastCopiedText();
