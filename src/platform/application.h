#pragma once

#include <string>

// The app as the system sees it: its version, its name, its folders, and what it asks of the system.
struct Application {
    std::string version = "7";  // a whole number that grows with every release
    std::string identifier = "com.tarsel.rotvane";
    std::string dataFolder = "data";  // for the player's files
    std::string contentFolder;        // the game loads its content from here, and the builders save to it
    bool isServer = false;            // runs only the game server, for other games

    // Requests that the main loop carries out.
    int targetFrameRate = 0;  // frames per second; 0: follows the display
    bool keepsScreenOn = false;
    bool movesToBack = false;
    bool quits = false;
};
Application& TheApplication();

// Returns the path of one of the game's own files or folders, such as "content", no matter where the game was
// started. Looks in the nearest folder above the program that holds the game.
std::string FindGameFile(const std::string& name);
// Returns the folder for the player's files if the player names none: "data" beside the game, if it exists,
// otherwise a folder among the user's data.
std::string FindUsualDataFolder();

// Opens the address in the system's browser. Without a window, only remembers it, for play scripts.
void OpenUrl(const std::string& url);
const std::string& GetLastOpenedUrl();

void CopyToClipboard(const std::string& text);
const std::string& GetLastCopiedText();
