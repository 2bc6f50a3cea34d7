#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/objects/routine.h"

class PlayerGameplayDataInstance;

// The shares that rooms add to play scripts: readings, commands, habits and more. They are in the files of
// this folder; stats.cpp and battle.cpp are good examples. script/ reads and plays the scripts.

using Words = std::vector<std::string>;

// A value that a script reads from the game: a number or a text. Yes and no are the numbers 1 and 0.
struct Reading : std::variant<double, std::string> {
    Reading(double number) : variant(number) {}
    Reading(std::string text) : variant(std::move(text)) {}
    Reading(const char* text) : variant(std::string(text)) {}
};

// A value that commands like `expect` and `tell` can read. `read` gets the words after the name, and returns
// nothing while there is no such value.
struct RegisteredReading {
    RegisteredReading(std::string name, std::string help,
                      std::function<std::optional<Reading>(const Words&)> read);
    RegisteredReading(std::string name, std::string help, std::function<std::optional<Reading>()> read);

    std::string name, help;
    std::function<std::optional<Reading>(const Words&)> read;
};

// `usage` is an example of the command, like "give gems 50". It sets the name, and how many words must
// follow. Words in [brackets] are optional; "..." allows any number of further words. `run` gets the words
// after the name, and returns what is wrong, or an empty text.
struct RegisteredCommand {
    RegisteredCommand(std::string usage, std::string help, std::function<std::string(const Words&)> run);

    std::string name, usage, help;
    std::function<std::string(const Words&)> run;
};

// Gets a new player past everything that the room puts before the main fight, by any means. `ready` calls
// `advance` in every frame, even before there is a player. It returns whether the player is past all that.
struct RegisteredReadyShare {
    RegisteredReadyShare(std::string name, std::function<bool()> advance);

    std::string name;
    std::function<bool()> advance;
};

// Gives the `rich` player some of what the room has to offer. He is already `ready`, has reached the last
// round of the campaign, and has some of every resource. A share must not rely on other shares.
struct RegisteredRichShare {
    RegisteredRichShare(std::string name, std::function<void()> give);

    std::string name;
    std::function<void()> give;
};

// Something that the simulated player behind `play` does, written with the functions in person.h. It may read
// anything in the game, but changes the game by touch alone. `habit NAME` in a script tries it out.
struct RegisteredHabit {
    // A habit with this pause is a reflex: it comes before all others, wherever the player is. For windows
    // that open by themselves, for lessons, and for steering in a side mode.
    static constexpr double reflex = 0;

    // Any other habit is an errand. It starts at the main fight if `isWanted` returns true, at most once in
    // `pauseSeconds`. It need not lead back there: the player finds the way by himself.
    RegisteredHabit(std::string name, double pauseSeconds, std::function<bool()> isWanted, Routine (*act)());

    std::string name;
    double pauseSeconds;
    std::function<bool()> isWanted;
    Routine (*act)();
};

// A control that leads towards the main fight, like every "Close", "Back", "OK" and "Cancel".
struct RegisteredWayBack {
    explicit RegisteredWayBack(std::string name);

    std::string name;  // the control's path
};

// For windows that `survey` cannot open by their names alone: it calls `open` instead. Windows of side modes
// have no `open`: `survey` skips them, and the scripts of those modes test them.
struct RegisteredVisit {
    explicit RegisteredVisit(std::string name, std::function<void()> open = {});

    std::string name;  // of the screen
    std::function<void()> open;
};

// Lists all shares of one kind, sorted by name.
template <class Share>
const std::vector<const Share*>& ListShares();

// --- For readings ---

// Makes a reading from the player's record. It returns nothing while there is no player.
std::function<std::optional<Reading>()> OfPlayer(Reading (*read)(const PlayerGameplayDataInstance& player));

// Returns the record whose model has this ID, or null.
template <class Records>
Records::value_type FindRecord(const Records& records, const std::string& id) {
    for (const auto& record : records) {
        if (record->GetModel()->ID == id) return record;
    }
    return nullptr;
}

// --- For commands ---

// Lets the game run for this many seconds. With `until`, stops once that is true, and fails if it never is.
std::string PlayFor(double seconds, const std::function<bool()>& until = {});
// Lets the game run until it has received a tap or a key that was just sent.
std::string PlayUntilHeard();
// Taps the control as a player would, and lets the game run until it has received the tap.
std::string PressAndPlayOn(const std::string& path);

// These return nothing unless the whole text is a number or a time. A number may also be a field of the
// content, so that a script need not know it: "gear.bigSummonCost" is the price, "gems_1.resourcesToGive" the
// amount of the first reward, "server_tables.bossRushGems.4" an entry of a list.
std::optional<double> ReadNumber(const std::string& text);
std::optional<double> ReadSeconds(std::string text);  // "90", "5m", "8h" or "2d"

struct RoundAndStage {
    int round = 0, stage = 0;
};
std::optional<RoundAndStage> ReadRoundAndStage(const std::string& text);  // "3-7"
