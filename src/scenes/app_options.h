#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "platform/window.h"

// What the command line asks for.
struct AppOptions {
    bool help = false;
    bool headless = false;   // no window, no sound, as fast as the machine can
    bool verbose = false;    // the whole log on the terminal
    bool developer = false;  // with the developers' window, keys and builders
    std::string content;     // folder of the content, if not the game's own
    std::string script;      // play script to run; the game ends with it
    std::string data;        // folder of the player's files
    std::string firstScene = "Loading";
    Vec2 size = {1080, 1920};  // pixels
    Window::Drawing drawing = Window::Drawing::Fastest;
    int frames = 0;         // over 0: the window closes after so many
    std::string serverUrl;  // empty: the game's own local server
    int serverPort = -1;    // from 0 on: only the game server runs

    // How a play script goes on in a game that it closed and started again. For the game itself.
    std::size_t scriptLine = 0;
    double secondsPlayed = 0;
    int errorsBefore = 0;
};

// Answers what cannot be read, or nothing.
std::string ReadOptions(const std::vector<std::string>& words, AppOptions& options);

// The game that players get lacks the developers' tools, and with them some options.
enum class Audience { Players, Developers };

// The page of `--help`: it fits a terminal of 24 lines with 100 columns.
std::string DescribeOptions(Audience reader);
