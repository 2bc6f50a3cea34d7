#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/objects/routine.h"

class PlayerGameplayDataInstance;

// What a room adds to play scripts. Its share stands in this folder, in a file for each feature;
// stats.cpp and battle.cpp show how. script/ reads the scripts and plays them.

using Words = std::vector<std::string>;

// What a script reads of the game: a number or a text. Yes and no are the numbers 1 and 0.
struct Reading : std::variant<double, std::string> {
    Reading(double number) : variant(number) {}
    Reading(std::string text) : variant(std::move(text)) {}
    Reading(const char* text) : variant(std::string(text)) {}
};

// Something that `expect`, `until`, `tell` and `watch` can ask. `read` gets the words behind the name, and
// answers none while nothing of the kind is there.
struct RegisteredReading {
    RegisteredReading(std::string name, std::string help,
                      std::function<std::optional<Reading>(const Words&)> read);
    RegisteredReading(std::string name, std::string help, std::function<std::optional<Reading>()> read);

    std::string name, help;
    std::function<std::optional<Reading>(const Words&)> read;
};

// `usage` is a line as a script has it, "give gems 50", and so tells the name and how many words follow.
// Those in [brackets] may be left out; "..." allows any more. `run` gets the words behind the name, and
// answers what is wrong, or nothing.
struct RegisteredCommand {
    RegisteredCommand(std::string usage, std::string help, std::function<std::string(const Words&)> run);

    std::string name, usage, help;
    std::function<std::string(const Words&)> run;
};

// Brings a new player past what the room puts before the main fight, by any means. `advance` is called in
// every frame of `ready`, also while there is no player yet, and answers whether he is past it.
struct RegisteredReadyShare {
    RegisteredReadyShare(std::string name, std::function<bool()> advance);

    std::string name;
    std::function<bool()> advance;
};

// Gives the `rich` player his part of the room. He is ready by then, far into the campaign, and has some of
// every resource; a share must not count on other shares.
struct RegisteredRichShare {
    RegisteredRichShare(std::string name, std::function<void()> give);

    std::string name;
    std::function<void()> give;
};

// Something that the person behind `play` does, written with the words of person.h. He may know what he
// likes, but changes the game by touch alone. `habit NAME` in a script tries one out.
struct RegisteredHabit {
    // A habit with this pause is a reflex: it comes before all others, wherever he is. For windows that come
    // by themselves, lessons, and steering in a side mode.
    static constexpr double reflex = 0;

    // Any other is an errand: it begins at the main fight when `isWanted`, at most once in `pauseSeconds`. He
    // finds his way back by himself.
    RegisteredHabit(std::string name, double pauseSeconds, std::function<bool()> isWanted, Routine (*act)());

    std::string name;
    double pauseSeconds;
    std::function<bool()> isWanted;
    Routine (*act)();
};

// A control that leads towards the main fight, as every "Close", "Back", "OK" and "Cancel" does.
struct RegisteredWayBack {
    explicit RegisteredWayBack(std::string name);

    std::string name;  // its path
};

// `survey` opens every window by its name. One that must be handed something first says here how it is
// opened; one without `open` belongs to a side mode, whose own scripts look at it.
struct RegisteredVisit {
    explicit RegisteredVisit(std::string name, std::function<void()> open = {});

    std::string name;  // of the screen
    std::function<void()> open;
};

// All of one of these kinds, by name.
template <class Share>
const std::vector<const Share*>& ListShares();

// --- For readings ---

// Asks the player's record, and reads as none while there is no player.
std::function<std::optional<Reading>()> OfPlayer(Reading (*read)(const PlayerGameplayDataInstance& player));

// The record whose model has this ID, or none.
template <class Records>
Records::value_type FindRecord(const Records& records, const std::string& id) {
    for (const auto& record : records) {
        if (record->GetModel()->ID == id) return record;
    }
    return nullptr;
}

// --- For commands ---

// Lets the game run for so long. With `until` it ends as soon as that holds, and answers a fault if it never
// did.
std::string PlayFor(double seconds, const std::function<bool()>& until = {});
// Plays on until the game has heard a tap or a key that was just sent.
std::string PlayUntilHeard();
// Taps the control as a player would, and plays on until the game has heard it.
std::string PressAndPlayOn(const std::string& path);

// None: the whole text is nothing of the kind.
std::optional<double> ReadNumber(const std::string& text);
std::optional<double> ReadSeconds(std::string text);  // "90", "5m", "8h" or "2d"

struct RoundAndStage {
    int round = 0, stage = 0;
};
std::optional<RoundAndStage> ReadRoundAndStage(const std::string& text);  // "3-7"
