#pragma once

#include <string>
#include <vector>
#include "scenes/app_options.h"

struct ScriptHost;

// Points all that the game keeps on a device at the folder of the options. Answers why it cannot, or nothing.
std::string OpenPlayersFolder(const AppOptions& options);

// What the developers' program brings along. The one that players get has none of it.
struct DeveloperTools {
    bool (*playScript)(const std::string& file, const ScriptHost& host, std::size_t firstLine);
    std::string (*describeScripts)();
    void (*start)();  // for `--developer`
};

// Runs the game to its end; the process's exit code.
int RunApp(const std::vector<std::string>& words, const DeveloperTools* tools);
