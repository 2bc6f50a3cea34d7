#include "devtools/play/script/play_script.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <set>
#include <sstream>

#include "devtools/play/script/conditions.h"
#include "devtools/play/script/whole_game.h"
#include "engine/clock.h"
#include "engine/interface/canvas.h"
#include "engine/interface/controls.h"
#include "platform/device.h"
#include "platform/direct_server.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "platform/wall_clock.h"

namespace {

constexpr float frameSeconds = 1 / 30.0f;  // as on a phone

struct Repeated {
    double seconds, next;
    Words line;
};
struct Watched {
    Words subject;
    std::string last;
};
// The script that is being played.
struct {
    ScriptHost host;
    std::size_t line = 0;
    std::vector<Repeated> repeated;
    bool isRepeating = false;  // true while a line of `every` runs
    std::vector<Watched> watched;
} script;

// --- Reading a script ---

// Splits a line at spaces. "Quoted words" stay together, and # starts a comment.
Words SplitWords(const std::string& line) {
    Words words;
    std::istringstream stream(line);
    for (char c = 0; stream >> std::ws && stream.get(c) && c != '#';) {
        std::string word;
        if (c == '"') {
            std::getline(stream, word, '"');
        } else {
            stream.unget();
            stream >> word;
        }
        words.push_back(word);
    }
    return words;
}

bool FitsUsage(const Words& line, const std::string& usage) {
    const Words model = SplitWords(usage);
    const std::size_t needed = std::ranges::count_if(
        model, [](const std::string& word) { return !word.starts_with('[') && word != "..."; });
    return line.size() >= needed && (line.size() <= model.size() || model.back() == "...");
}

// Checks that no two shares have the same name by accident: one would silently hide the other.
template <class Share>
bool HaveOwnNames() {
    const auto& shares = ListShares<Share>();
    const auto twin = std::ranges::adjacent_find(shares, {}, &Share::name);
    if (twin != shares.end())
        LogError(fmt::format("two shares of play scripts are named \"{}\"", (*twin)->name));
    return twin == shares.end();
}

// --- In every frame ---

void TellChanges() {
    for (Watched& what : script.watched) {
        const std::optional<Reading> reading = ReadGame(what.subject);
        std::string now = reading ? WriteReading(*reading) : "";
        if (now.empty() || now == what.last) continue;
        const int seconds = static_cast<int>(Now().realTime);
        fmt::print(stderr, "{:3}:{:02}  {} {}\n", seconds / 60, seconds % 60, fmt::join(what.subject, " "),
                   now);
        what.last = std::move(now);
    }
}

// Runs the lines of `every` that are due, one after another, because there is only one finger.
std::string RunRepeatedLines() {
    if (std::exchange(script.isRepeating, true)) return {};
    std::string fault;
    for (std::size_t i = 0; i < script.repeated.size() && fault.empty(); ++i) {
        Repeated& repeated = script.repeated[i];
        if (Now().realTime < repeated.next) continue;
        repeated.next += repeated.seconds;
        fault = RunCommand(Words(repeated.line));
    }
    script.isRepeating = false;
    return fault;
}

// --- Commands ---

std::string RunOn(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]);
    return seconds ? PlayFor(*seconds) : "no time: " + words[0];
}

std::string PlayUntil(const Words& words) {
    const std::optional<double> longest = ReadSeconds(words.back());
    if (words[words.size() - 2] != "max" || !longest) return "say how long at most: max 60";
    const Condition condition = ReadCondition({words.begin(), words.end() - 2});
    // A value that cannot be read yet may still appear. If it never does, the command fails with that reason.
    std::string unreadable;
    const std::string fault = PlayFor(*longest, [&] {
        bool holds = false;
        unreadable = TestCondition(condition, holds);
        return holds;
    });
    if (fault.empty()) return {};
    if (!unreadable.empty()) return unreadable;
    return fmt::format("{}; it is {}", fault, WriteReading(ReadGame(condition.subject).value_or("")));
}

std::string Expect(const Words& words) {
    if (words == Words{"playable"}) return TestPlayable();
    if (words == Words{"no", "errors"}) {
        const int errors = CountLoggedErrors();
        return errors == 0 ? "" : fmt::format("{} errors, the last: {}", errors, GetLastLoggedError());
    }
    const Condition condition = ReadCondition(words);
    bool holds = false;
    const std::string fault = TestCondition(condition, holds);
    if (!fault.empty() || holds) return fault;
    return "it is " + WriteReading(*ReadGame(condition.subject));
}

std::string Tell(const Words& subject) {
    const std::optional<Reading> reading = ReadGame(subject);
    if (!reading) return "nothing to read";
    fmt::print("{}: {}\n", fmt::join(subject, " "), WriteReading(*reading));
    std::fflush(stdout);  // a restart of the game would lose the output
    return {};
}

std::string Watch(const Words& subject) {
    script.watched.push_back({subject, ""});
    return {};
}

std::string Repeat(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]);
    if (!seconds || *seconds <= 0) return "no time: " + words[0];
    script.repeated.push_back({*seconds, Now().realTime + *seconds, {words.begin() + 1, words.end()}});
    return {};
}

std::string StopRepeating(const Words&) {
    script.repeated.clear();
    return {};
}

std::string StayAway(const Words& time) {
    const std::optional<double> seconds = ReadSeconds(time[0]);
    if (!seconds) return "no time: " + time[0];
    script.host.stayAway(*seconds);
    return {};
}

std::string TurnClockBack(const Words& time) {
    const std::optional<double> seconds = ReadSeconds(time[0]);
    if (!seconds) return "no time: " + time[0];
    script.host.stayAway(-*seconds);
    return {};
}

std::string TakeInHand(const Words& words) {
    if (words[0] != "on" && words[0] != "off") return "neither on nor off: " + words[0];
    TheDevice().isHandheld = words[0] == "on";
    SetScreenSize(FindScreenSize(GetScreenSize()));
    return {};
}

std::string MoveToZone(const Words& zone) {
    UseTimeZone(zone[0]);
    return {};
}

std::string Restart(ScriptHost::Farewell farewell) {
    script.host.restart(farewell, script.line + 1);
    return "the game did not start again";
}

const RegisteredCommand commands[] = {
    {"run 90", "plays on for this long (90, 5m, 8h)", RunOn},
    {"until wave [>=] 3 max 60 ...", "plays on until this is true; fails if it takes longer than `max`",
     PlayUntil},
    {"expect gold [>] [1000] ...", "fails if this is not true; also: expect no errors, expect playable",
     Expect},
    {"note gold ...", "remembers the value, for lines like: expect gold > noted; also: = noted+5", TakeNote},
    {"tell gold ...", "prints the value that `expect` would read", Tell},
    {"watch position ...", "from now on prints the value whenever it changes, with the time played", Watch},
    {"every 5 buy ...", "from now on repeats this command, here every 5 seconds", Repeat},
    {"stop", "stops everything that `every` repeats", StopRepeating},
    {"server down ...",
     "also: server offline, server up, server answer 500 /api/Users/Time, server answer empty *", TellServer},
    {"service videos fails", "from now on this outside service works, fails or cancels", TellService},
    {"away 8h", "leaves the app in the background for this long", StayAway},
    {"turnback 1d", "sets the device's clock back, and with it the built-in server's", TurnClockBack},
    {"zone PST8PDT,M3.2.0,M11.1.0",
     "moves the device to this time zone: hours west of Greenwich, summer time", MoveToZone},
    {"handheld on", "the device is a phone or, if its screen is wide, a tablet; also: handheld off",
     TakeInHand},
    {"restart", "closes the game and starts it again on the same data",
     [](const Words&) { return Restart(ScriptHost::Farewell::Yes); }},
    {"kill", "like `restart`, but the game gets no chance to save first",
     [](const Words&) { return Restart(ScriptHost::Farewell::No); }},
};

}  // namespace

std::string RunCommand(const Words& line) {
    const auto& commands = ListShares<RegisteredCommand>();
    const auto command = std::ranges::find(commands, line[0], &RegisteredCommand::name);
    if (command == commands.end()) return "unknown command";
    if (!FitsUsage(line, (*command)->usage)) return "write it like: " + (*command)->usage;
    return (*command)->run({line.begin() + 1, line.end()});
}

Event<>& OnFramePlayed() {
    static Event<> event;
    return event;
}

std::string PlayFor(double seconds, const std::function<bool()>& until) {
    const double end = Now().realTime + seconds;
    while (Now().realTime < end) {
        if (until && until()) return {};
        script.host.playFrame(frameSeconds);
        TellChanges();
        OnFramePlayed().Raise();
        if (const std::string fault = RunRepeatedLines(); !fault.empty()) return fault;
    }
    return until && !until() ? fmt::format("not within {} s", seconds) : "";
}

// A tap goes down in one frame and comes up in the next.
std::string PlayUntilHeard() { return PlayFor(2 * frameSeconds); }

std::string PressAndPlayOn(const std::string& path) {
    const std::string obstacle = PressControl(path);
    return obstacle.empty() ? PlayUntilHeard() : obstacle;
}

std::string PlayLine(const std::string& line, const ScriptHost& host) {
    script.host = host;
    return RunCommand(SplitWords(line));
}

bool PlayScript(const std::string& file, const ScriptHost& host, std::size_t firstLine) {
    std::ifstream stream(file);
    if (!stream) LogError(fmt::format("{}: cannot be read", file));
    if (!stream || !HaveOwnNames<RegisteredCommand>() || !HaveOwnNames<RegisteredReading>()) return false;

    static const std::set<std::string> lasting = {"every",   "stop", "watch",   "server",
                                                  "service", "zone", "handheld"};
    std::string text;
    for (script.line = 0; std::getline(stream, text); ++script.line) {
        const Words words = SplitWords(text);
        if (words.empty() || (script.line < firstLine && !lasting.contains(words[0]))) continue;
        if (const std::string fault = PlayLine(text, host); !fault.empty()) {
            LogError(fmt::format("{}:{}: {}: {}", file, script.line + 1, text, fault));
            return false;
        }
    }
    return true;
}

std::string DescribePlayScripts() {
    std::string text = "Commands of play scripts, one per line:\n";
    for (const RegisteredCommand* command : ListShares<RegisteredCommand>()) {
        text += fmt::format("  {:<28} {}\n", command->usage, command->help);
    }
    text +=
        "\nAny number can also be a field of the content: give gems gear.bigSummonCost, expect gems = "
        "noted+MSWelcome.rewards\n"
        "\nWhat `until` and `expect` can read. For texts, \"= A\" means equal to A, \"A\" contains it, \"!= "
        "A\" does not.\n  gold, gems, ...              how much of it the player has\n";
    for (const RegisteredReading* reading : ListShares<RegisteredReading>()) {
        if (!reading->help.empty()) text += fmt::format("  {:<28} {}\n", reading->name, reading->help);
    }
    return text;
}
