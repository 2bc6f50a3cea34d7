#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "platform/window.h"

// What the command line asks for.
struct AppOptions {
    bool help = false;
    bool version = false;
    bool headless = false;   // no window, no sound, as fast as the machine can
    bool verbose = false;    // the whole log on the terminal
    bool developer = false;  // with the developers' window and builders
    std::string content;     // folder of the content, if not the game's own
    std::string script;      // play script to run; the game ends with it
    std::string data;        // folder of the player's files
    std::string firstScene = "Loading";
    Vec2 size = {1080, 1920};  // pixels
    Window::Drawing drawing = Window::Drawing::Fastest;
    int frames = 0;         // above 0: the window closes after this many
    std::string serverUrl;  // empty: the game's own local server
    int serverPort = -1;    // 0 or higher: runs only the game server

    // For a play script that goes on after it has restarted the game. Only the game itself sets these.
    std::size_t scriptLine = 0;
    double secondsPlayed = 0;
    int errorsBefore = 0;
};

// Returns what is wrong with the command line, or an empty text.
std::string ReadOptions(const std::vector<std::string>& words, AppOptions& options);

// The game as players get it lacks the developers' tools, and the options for them.
enum class Audience { Players, Developers };

// Returns the text that `--help` prints. It fits a terminal of 24 lines and 100 columns.
std::string DescribeOptions(Audience reader);
