#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/event.h"

// Things that a play script can do to the app around the game.
struct ScriptHost {
    std::function<void(float seconds)> playFrame;
    std::function<void(double seconds)> stayAway;  // with the app in the background
    enum class Farewell { Yes, No };
    // Restarts the game with the same data, to continue at `nextLine`. Returns only if that fails.
    std::function<void(Farewell farewell, std::size_t nextLine)> restart;
};

// Plays the game as a script says, with one command per line (`./play --help commands` lists them):
//
//     ready
//     every 5 buy
//     until wave 3 max 60
//     press "Attack upgrade"
//     expect gold > 100
//     picture after.png
//
// The script ends at the first command that cannot be read or fails. Returns whether all lines from
// `firstLine` on (0 is the first) succeeded; the log says which one did not, and why. Earlier lines with a
// lasting effect, like `every 5 buy`, are run again.
bool PlayScript(const std::string& file, const ScriptHost& host, std::size_t firstLine);

// Runs one command. Returns what is wrong, or an empty text.
std::string PlayLine(const std::string& line, const ScriptHost& host);

// For commands that run other commands, or that watch while those run.
std::string RunCommand(const std::vector<std::string>& line);
Event<>& OnFramePlayed();

std::string DescribePlayScripts();
