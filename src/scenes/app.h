#pragma once

#include <string>
#include <vector>

#include "scenes/app_options.h"

struct ScriptHost;

// Makes the game keep all its files in the folder that the options name. Returns why it cannot, or nothing.
std::string OpenPlayersFolder(const AppOptions& options);

// Functions that only the developers' program has. The game for players has none of them.
struct DeveloperTools {
    bool (*playScript)(const std::string& file, const ScriptHost& host, std::size_t firstLine);
    std::string (*describeScripts)();
    void (*start)();  // for `--developer`
};

// Runs the game to its end, and returns the process's exit code.
int RunApp(std::vector<std::string> words, const DeveloperTools* tools);
