#pragma once

#include <functional>
#include <string>
#include <vector>

// Plays the game from a player's notes, one command a line (`./play --help` lists them):
//
//     ready
//     every 5 buy
//     until wave 3 max 60
//     press "Attack upgrade"
//     expect gold > 100
//     picture after.png
//
// A command that is unknown, cannot be read or does not hold ends the script as failed.
class PlayScript {
public:
    // What a script may do to the app around the game.
    struct Host {
        std::function<void(float seconds)> playFrame;
        std::function<void(double seconds)> stayAway;  // with the app in the background
        enum class Farewell { Yes, No };
        // Closes the game and starts it again on the same data, to go on with `nextLine`. Does not return.
        std::function<void(Farewell farewell, std::size_t nextLine)> restart;
    };

    PlayScript(std::string file, Host host) : file(std::move(file)), host(std::move(host)) {}

    // Answers whether every line from `firstLine` (0 is the first) on held. Says which one did not, and why.
    // Earlier lines that last, like `every 5 buy`, are given again.
    bool Run(std::size_t firstLine);

    static std::string Describe();

private:
    struct Command;
    using Words = std::vector<std::string>;
    static const std::vector<Command>& Commands();

    // Each answers what is wrong, or nothing.
    std::string RunLine(const Words& words);
    std::string PlayOn(double seconds, const std::function<bool()>& until = {});
    std::string BecomeReady();
    std::string Hold(const Words& words);
    std::string Until(const Words& words);
    std::string Expect(const Words& words);
    std::string Every(const Words& words);
    void TellChanges();

    struct Repeated {
        double seconds, next;
        Words words;
    };

    std::string file;
    Host host;
    std::size_t line = 0;
    std::vector<Repeated> repeated;

    struct Watched {
        Words subject;
        std::string last;
    };
    std::vector<Watched> watched;
};
