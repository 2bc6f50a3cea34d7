#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/event.h"

// What a play script may do to the app around the game.
struct ScriptHost {
    std::function<void(float seconds)> playFrame;
    std::function<void(double seconds)> stayAway;  // with the app in the background
    enum class Farewell { Yes, No };
    // Closes the game and starts it again on the same data, to go on with `nextLine`. Does not return.
    std::function<void(Farewell farewell, std::size_t nextLine)> restart;
};

// Plays the game from a player's notes, one command a line (`./play --help commands` lists them):
//
//     ready
//     every 5 buy
//     until wave 3 max 60
//     press "Attack upgrade"
//     expect gold > 100
//     picture after.png
//
// A command that is unknown, cannot be read or does not hold ends the script. Answers whether every line from
// `firstLine` (0 is the first) on held; the log says which one did not, and why. Earlier lines that last,
// like `every 5 buy`, are given again.
bool PlayScript(const std::string& file, const ScriptHost& host, std::size_t firstLine);

// One command. Answers what is wrong, or nothing.
std::string PlayLine(const std::string& line, const ScriptHost& host);

// For commands that give others, or look on while those play.
std::string RunCommand(const std::vector<std::string>& line);
Event<>& OnFramePlayed();

std::string DescribePlayScripts();
