#include "devtools/play_script.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <fstream>
#include <set>
#include <sstream>

#include "devtools/fight_commands.h"
#include "devtools/readings.h"
#include "devtools/sensible_player.h"
#include "engine/clock.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/interface/touch.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "platform/direct_server.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "widgets/resources_manager.h"

namespace {

constexpr float frameSeconds = 1 / 30.0f;  // as a phone plays it
constexpr float secondsForAnimations = 0.5f;
constexpr float longestStart = 60;  // seconds

// Splits at blanks; "quoted words" stay together. A # begins a remark.
std::vector<std::string> SplitWords(const std::string& line) {
    std::vector<std::string> words;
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

std::optional<double> ReadNumber(const std::string& text) {
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// "90", "5m", "8h" or "2d".
std::optional<double> ReadSeconds(std::string text) {
    double unit = 1;
    if (!text.empty()) {
        const std::string units = "smhd";
        const double seconds[] = {1, 60, 3600, 86400};
        if (const std::size_t found = units.find(text.back()); found != std::string::npos) {
            unit = seconds[found];
            text.pop_back();
        }
    }
    const std::optional<double> number = ReadNumber(text);
    return number && *number >= 0 ? std::optional(*number * unit) : std::nullopt;
}

struct Condition {
    std::vector<std::string> subject;
    std::string comparison;
    std::string wanted;
};

const std::vector<std::string> comparisons = {"=", "!=", "<", "<=", ">", ">="};

// Notes are kept in the environment, which outlives a restart of the game.
std::string NameNote(const std::vector<std::string>& subject) {
    return fmt::format("NOTED {}", fmt::join(subject, " "));
}

// "gold > 100", "level Attack >= 5", "screen Settings". Without a comparison a number must be reached.
Condition ReadCondition(const std::vector<std::string>& words) {
    Condition condition;
    condition.wanted = words.back();
    condition.subject.assign(words.begin(), words.end() - 1);
    if (!condition.subject.empty() &&
        std::ranges::find(comparisons, condition.subject.back()) != comparisons.end()) {
        condition.comparison = condition.subject.back();
        condition.subject.pop_back();
    }
    if (condition.wanted == "noted") {
        const char* note = std::getenv(NameNote(condition.subject).c_str());
        condition.wanted = note ? note : "";
    }
    return condition;
}

std::string Show(const Reading& reading) {
    if (const auto* text = std::get_if<std::string>(&reading)) return *text;
    return fmt::format("{}", std::get<double>(reading));
}

// Answers what is wrong with the condition itself, or nothing and whether it holds.
std::string Test(const Condition& condition, bool& holds) {
    const std::optional<Reading> reading = ReadGame(condition.subject);
    if (!reading) return fmt::format("nothing to read as \"{}\"", fmt::join(condition.subject, " "));
    const std::string& how = condition.comparison;
    if (const auto* text = std::get_if<std::string>(&*reading)) {
        if (!how.empty() && how != "=" && how != "!=") return "a text is only equal or not";
        // Of several, like open screens, one is enough.
        const std::string list = " " + *text + " ";
        holds = (*text == condition.wanted || list.find(" " + condition.wanted + " ") != std::string::npos) !=
                (how == "!=");
        return {};
    }
    const double value = std::get<double>(*reading);
    const std::optional<double> wanted = ReadNumber(condition.wanted);
    if (!wanted) return fmt::format("\"{}\" is no number", condition.wanted);
    holds = how == "="    ? value == *wanted
            : how == "!=" ? value != *wanted
            : how == "<"  ? value < *wanted
            : how == "<=" ? value <= *wanted
            : how == ">"  ? value > *wanted
                          : value >= *wanted;
    return {};
}

std::string Give(const std::string& name, const std::string& amount) {
    auto* wallet = Singleton<ResourcesManager>::get();
    auto* kind = FindAsset<ResourceConfigurationSO>(name);
    const std::optional<double> number = ReadNumber(amount);
    if (!wallet || !kind || !number) return "cannot be given now";
    if (kind->resourceType == ResourceDataType::isInteger) {
        wallet->AddResource(kind, static_cast<int>(*number));
    } else {
        wallet->AddResource(kind, IdleNumber(static_cast<float>(*number)));
    }
    return {};
}

}  // namespace

struct PlayScript::Command {
    std::string name, usage, help;
    std::size_t minimumWords, maximumWords;  // behind the name
    std::function<std::string(PlayScript&, const Words&)> run;
};

const std::vector<PlayScript::Command>& PlayScript::Commands() {
    static const std::vector<Command> commands = {
        {"run", "run 90", "plays on for so long (90, 5m, 8h)", 1, 1,
         [](PlayScript& script, const Words& words) {
             const std::optional<double> seconds = ReadSeconds(words[1]);
             return seconds ? script.PlayOn(*seconds) : "no time: " + words[1];
         }},
        {"ready", "ready", "plays on until the player is in the fight, past all that a first start asks", 0,
         0, [](PlayScript& script, const Words&) { return script.BecomeReady(); }},
        {"until", "until wave 3 max 60", "plays on until this is reached, and fails after the time given", 4,
         99, [](PlayScript& script, const Words& words) { return script.Until(words); }},
        {"expect", "expect gold > 1000", "fails if this does not hold; also: expect no errors", 2, 99,
         [](PlayScript& script, const Words& words) { return script.Expect(words); }},
        {"note", "note gold", "remembers it, for lines like: expect gold > noted", 1, 9,
         [](PlayScript&, const Words& words) -> std::string {
             const Words subject(words.begin() + 1, words.end());
             const std::optional<Reading> reading = ReadGame(subject);
             if (!reading) return "nothing to read";
             setenv(NameNote(subject).c_str(), Show(*reading).c_str(), 1);
             return {};
         }},
        {"every", "every 5 buy", "from now on gives this command again and again, so many seconds apart", 2,
         99, [](PlayScript& script, const Words& words) { return script.Every(words); }},
        {"stop", "stop", "ends all that `every` repeats", 0, 0,
         [](PlayScript& script, const Words&) -> std::string {
             script.repeated.clear();
             return {};
         }},
        {"watch", "watch position", "from now on tells whenever this changes, with the time played", 1, 99,
         [](PlayScript& script, const Words& words) -> std::string {
             script.watched.push_back({{words.begin() + 1, words.end()}, ""});
             return {};
         }},
        {"tap", "tap 540 700", "touches the screen there (1080 wide, counted from the upper left corner)", 2,
         2,
         [](PlayScript& script, const Words& words) -> std::string {
             const std::optional<double> x = ReadNumber(words[1]), y = ReadNumber(words[2]);
             if (!x || !y) return "no place on the screen";
             SendTap({static_cast<float>(*x), static_cast<float>(*y)});
             return script.PlayOn(2 * frameSeconds);
         }},
        {"press", "press \"Attack upgrade\"", "taps a control by its name", 1, 1,
         [](PlayScript& script, const Words& words) {
             const std::string fault = PressControl(words[1]);
             return fault.empty() ? script.PlayOn(2 * frameSeconds) : fault;
         }},
        {"hold", "hold \"Hold to delete\" 5", "keeps the finger on a control for so long", 2, 2,
         [](PlayScript& script, const Words& words) { return script.Hold(words); }},
        {"open", "open Settings", "shows a screen by its name, wherever the player is", 1, 1,
         [](PlayScript& script, const Words& words) {
             CreateScreen(words[1]);
             return script.PlayOn(secondsForAnimations);
         }},
        {"picture", "picture after.png", "writes what the player sees now", 1, 1,
         [](PlayScript&, const Words& words) -> std::string {
             return WritePng(TakePicture(GetScreenSize()), words[1]) ? "" : "cannot be written";
         }},
        {"server", "server answer 500 /api/Users/Time",
         "also: server down, server offline, server up, server answer empty *", 1, 99,
         [](PlayScript&, const Words& words) { return TellServer({words.begin() + 1, words.end()}); }},
        {"service", "service videos fails", "an outside service works, fails or cancels from now on", 2, 2,
         [](PlayScript&, const Words& words) { return TellService({words.begin() + 1, words.end()}); }},
        {"buy", "buy", "spends gold like a sensible player, once", 0, 0,
         [](PlayScript& script, const Words&) {
             const std::string fault = BuyOnce();
             return fault.empty() ? script.PlayOn(2 * frameSeconds) : fault;
         }},
        {"retry", "retry", "reads the tips after a defeat, and tries a lost boss again when stronger", 0, 0,
         [](PlayScript& script, const Words&) {
             const std::string fault = RetryOnce();
             return fault.empty() ? script.PlayOn(2 * frameSeconds) : fault;
         }},
        {"give", "give gems 50", "puts so much into the player's wallet", 2, 2,
         [](PlayScript&, const Words& words) { return Give(words[1], words[2]); }},
        {"stage", "stage 3-7", "puts the player there, before its first wave", 1, 1,
         [](PlayScript&, const Words& words) { return GoToStage(words[1]); }},
        {"motion", "motion off", "halts the fight as a lesson does; on: lets it go on", 1, 1,
         [](PlayScript&, const Words& words) { return SetMotion(words[1]); }},
        {"speed", "speed 2", "plays the fight at double speed, or again at 1", 1, 1,
         [](PlayScript&, const Words& words) { return SetGameSpeed(words[1]); }},
        {"tell", "tell gold", "prints what `expect` would read", 1, 9,
         [](PlayScript&, const Words& words) -> std::string {
             const std::optional<Reading> reading = ReadGame({words.begin() + 1, words.end()});
             if (!reading) return "nothing to read";
             fmt::print("{}: {}\n", fmt::join(words.begin() + 1, words.end(), " "), Show(*reading));
             return {};
         }},
        {"fall", "fall", "the soldier loses his last health", 0, 0,
         [](PlayScript&, const Words&) { return LetSoldierFall(); }},
        {"away", "away 8h", "leaves the app in the background for so long", 1, 1,
         [](PlayScript& script, const Words& words) -> std::string {
             const std::optional<double> seconds = ReadSeconds(words[1]);
             if (!seconds) return "no time: " + words[1];
             script.host.stayAway(*seconds);
             return {};
         }},
        {"restart", "restart", "closes the game and starts it again on the same data", 0, 0,
         [](PlayScript& script, const Words&) -> std::string {
             script.host.restart(Host::Farewell::Yes, script.line + 1);
             return "the game did not start again";
         }},
        {"kill", "kill", "the same, but the game gets no chance to say farewell", 0, 0,
         [](PlayScript& script, const Words&) -> std::string {
             script.host.restart(Host::Farewell::No, script.line + 1);
             return "the game did not start again";
         }},
    };
    return commands;
}

std::string PlayScript::Describe() {
    std::string text = "Commands of play scripts, one a line:\n";
    for (const Command& command : Commands())
        text += fmt::format("  {:<28} {}\n", command.usage, command.help);
    return text + "\nWhat `until` and `expect` can read:\n" + DescribeReadings();
}

bool PlayScript::Run(std::size_t firstLine) {
    std::ifstream stream(file);
    if (!stream) {
        LogError(fmt::format("{}: cannot be read", file));
        return false;
    }
    std::vector<std::string> lines;
    for (std::string text; std::getline(stream, text);) lines.push_back(text);

    for (line = 0; line < lines.size(); ++line) {
        const Words words = SplitWords(lines[line]);
        if (words.empty()) continue;
        static const std::set<std::string> lasting = {"every", "stop", "watch", "server", "service"};
        if (line < firstLine && !lasting.contains(words[0])) continue;
        if (const std::string fault = RunLine(words); !fault.empty()) {
            LogError(fmt::format("{}:{}: {}: {}", file, line + 1, lines[line], fault));
            return false;
        }
    }
    return true;
}

std::string PlayScript::RunLine(const Words& words) {
    const auto command = std::ranges::find(Commands(), words[0], &Command::name);
    if (command == Commands().end()) return "unknown command";
    if (words.size() - 1 < command->minimumWords || words.size() - 1 > command->maximumWords) {
        return "write it like: " + command->usage;
    }
    return command->run(*this, words);
}

std::string PlayScript::PlayOn(double seconds, const std::function<bool()>& until) {
    const double end = Now().realTime + seconds;
    while (Now().realTime < end) {
        if (until && until()) return {};
        host.playFrame(frameSeconds);
        TellChanges();
        for (std::size_t i = 0; i < repeated.size(); ++i) {
            if (Now().realTime < repeated[i].next) continue;
            repeated[i].next += repeated[i].seconds;
            if (const std::string fault = RunLine(repeated[i].words); !fault.empty()) return fault;
        }
    }
    return until && !until() ? fmt::format("not within {} s", seconds) : "";
}

void PlayScript::TellChanges() {
    for (Watched& what : watched) {
        const std::optional<Reading> reading = ReadGame(what.subject);
        std::string now = reading ? Show(*reading) : "";
        if (now.empty() || now == what.last) continue;
        const int seconds = static_cast<int>(Now().realTime);
        LogInfo(
            fmt::format("{:3}:{:02}  {} {}", seconds / 60, seconds % 60, fmt::join(what.subject, " "), now));
        what.last = std::move(now);
    }
}

// Agrees to everything on the way.
std::string PlayScript::BecomeReady() {
    const std::string fault = PlayOn(longestStart, [] {
        if (FindControl("Accept")) PressControl("Accept");
        return !IsSceneLoaded("Loading") && IsSceneLoaded("MainGameplay");
    });
    return fault.empty() ? PlayOn(secondsForAnimations) : "the fight did not begin: " + fault;
}

std::string PlayScript::Hold(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[2]);
    const auto controls = ListControls();
    const auto control = std::ranges::find(controls, words[1], &Control::Name);
    if (!seconds) return "no time: " + words[2];
    if (control == controls.end()) return "the player does not see it";
    const Vec2 point = control->area.Center();
    SendTouch(0, TouchPhase::Down, point);
    const std::string fault = PlayOn(*seconds);
    SendTouch(0, TouchPhase::Up, point);
    return fault.empty() ? PlayOn(2 * frameSeconds) : fault;
}

std::string PlayScript::Until(const Words& words) {
    const std::optional<double> longest = ReadSeconds(words.back());
    if (words[words.size() - 2] != "max" || !longest) return "say how long at most: max 60";
    const Condition condition = ReadCondition({words.begin() + 1, words.end() - 2});
    // What is not there yet may still come; a condition that can never be read is told at the end.
    std::string unreadable;
    const std::string fault = PlayOn(*longest, [&] {
        bool holds = false;
        unreadable = Test(condition, holds);
        return holds;
    });
    if (fault.empty()) return {};
    if (!unreadable.empty()) return unreadable;
    return fmt::format("{}; it is {}", fault, Show(*ReadGame(condition.subject)));
}

std::string PlayScript::Expect(const Words& words) {
    if (words.size() == 3 && words[1] == "no" && words[2] == "errors") {
        const int errors = CountLoggedErrors();
        return errors == 0 ? "" : fmt::format("{} errors, the last: {}", errors, GetLastLoggedError());
    }
    const Condition condition = ReadCondition({words.begin() + 1, words.end()});
    bool holds = false;
    const std::string fault = Test(condition, holds);
    if (!fault.empty() || holds) return fault;
    return "it is " + Show(*ReadGame(condition.subject));
}

std::string PlayScript::Every(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[1]);
    if (!seconds || *seconds <= 0) return "no time: " + words[1];
    repeated.push_back({*seconds, Now().realTime + *seconds, {words.begin() + 2, words.end()}});
    return {};
}
