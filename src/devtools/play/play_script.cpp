#include "devtools/play/play_script.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

#include "devtools/play/conditions.h"
#include "devtools/play/fight_commands.h"
#include "devtools/play/sensible_player.h"
#include "engine/clock.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/interface/touch.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "platform/direct_server.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"

namespace {

constexpr float frameSeconds = 1 / 30.0f;  // as a phone plays it
constexpr float secondsForAnimations = 0.5f;
constexpr float longestStart = 60;  // seconds

using Words = std::vector<std::string>;

// Splits at blanks; "quoted words" stay together. A # begins a remark.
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

class Script {
public:
    Script(const std::string& file, const ScriptHost& host) : file(file), host(host) {}

    bool Run(std::size_t firstLine);

    // The longer commands. Each gets the words behind its name, and answers what is wrong, or nothing.
    std::string RunOn(const Words& words);
    std::string BecomeReady(const Words&);
    std::string Until(const Words& words);
    std::string Expect(const Words& words);
    std::string Every(const Words& words);
    std::string Stop(const Words&);
    std::string Watch(const Words& subject);
    std::string Tap(const Words& place);
    std::string Hold(const Words& words);
    std::string Open(const Words& screen);
    std::string StayAway(const Words& time);
    std::string Restart(ScriptHost::Farewell farewell);
    // Plays on until the game has heard a tap, if there was one.
    std::string Heard(const std::string& fault) { return fault.empty() ? PlayOn(2 * frameSeconds) : fault; }

private:
    std::string RunLine(const Words& line);
    std::string PlayOn(double seconds, const std::function<bool()>& until = {});
    void TellChanges();

    struct Repeated {
        double seconds, next;
        Words line;
    };
    struct Watched {
        Words subject;
        std::string last;
    };

    const std::string& file;
    const ScriptHost& host;
    std::size_t line = 0;
    std::vector<Repeated> repeated;
    std::vector<Watched> watched;
};

std::string Tell(const Words& subject) {
    const std::optional<Reading> reading = ReadGame(subject);
    if (!reading) return "nothing to read";
    fmt::print("{}: {}\n", fmt::join(subject, " "), WriteReading(*reading));
    return {};
}

struct Command {
    std::string name, usage, help;
    std::size_t fewestWords, mostWords;  // behind the name
    std::function<std::string(Script&, const Words&)> run;
};

const Command commands[] = {
    {"run", "run 90", "plays on for so long (90, 5m, 8h)", 1, 1, &Script::RunOn},
    {"ready", "ready", "plays on until the player is in the fight, past all that may be asked on the way", 0,
     0, &Script::BecomeReady},
    {"until", "until wave 3 max 60", "plays on until this is reached, and fails after the time given", 4, 99,
     &Script::Until},
    {"expect", "expect gold > 1000", "fails if this does not hold; also: expect no errors", 2, 99,
     &Script::Expect},
    {"note", "note gold", "remembers it, for lines like: expect gold > noted", 1, 9,
     [](Script&, const Words& subject) { return TakeNote(subject); }},
    {"tell", "tell gold", "prints what `expect` would read", 1, 9,
     [](Script&, const Words& subject) { return Tell(subject); }},
    {"watch", "watch position", "from now on tells whenever this changes, with the time played", 1, 99,
     &Script::Watch},
    {"every", "every 5 buy", "from now on gives this command again and again, so many seconds apart", 2, 99,
     &Script::Every},
    {"stop", "stop", "ends all that `every` repeats", 0, 0, &Script::Stop},

    {"tap", "tap 540 700", "touches the screen there (1080 wide, counted from the upper left corner)", 2, 2,
     &Script::Tap},
    {"press", "press \"Attack upgrade\"", "taps a control by its name", 1, 1,
     [](Script& script, const Words& words) { return script.Heard(PressControl(words[0])); }},
    {"hold", "hold \"Hold to delete\" 5", "keeps the finger on a control for so long", 2, 2, &Script::Hold},
    {"buy", "buy", "spends gold like a sensible player, once", 0, 0,
     [](Script& script, const Words&) { return script.Heard(BuyOnce()); }},
    {"retry", "retry", "reads the tips after a defeat, and tries a lost boss again when stronger", 0, 0,
     [](Script& script, const Words&) { return script.Heard(RetryOnce()); }},
    {"open", "open Settings", "shows a screen by its name, wherever the player is", 1, 1, &Script::Open},
    {"picture", "picture after.png", "writes what the player sees now", 1, 1,
     [](Script&, const Words& words) {
         return WritePng(TakePicture(GetScreenSize()), words[0]) ? "" : "cannot be written";
     }},

    {"give", "give gems 50", "puts so much into the player's wallet", 2, 2,
     [](Script&, const Words& words) { return GiveResource(words[0], ReadNumber(words[1])); }},
    {"stage", "stage 3-7", "puts the player there, before its first wave", 1, 1,
     [](Script&, const Words& words) { return GoToStage(words[0]); }},
    {"motion", "motion off", "halts the fight as a lesson does; on: lets it go on", 1, 1,
     [](Script&, const Words& words) { return SetMotion(words[0]); }},
    {"speed", "speed 2", "plays the fight at double speed, or again at 1", 1, 1,
     [](Script&, const Words& words) { return SetGameSpeed(words[0]); }},
    {"fall", "fall", "the soldier loses his last health", 0, 0,
     [](Script&, const Words&) { return LetSoldierFall(); }},

    {"server", "server answer 500 /api/Users/Time",
     "also: server down, server offline, server up, server answer empty *", 1, 99,
     [](Script&, const Words& words) { return TellServer(words); }},
    {"service", "service videos fails", "an outside service works, fails or cancels from now on", 2, 2,
     [](Script&, const Words& words) { return TellService(words); }},
    {"away", "away 8h", "leaves the app in the background for so long", 1, 1, &Script::StayAway},
    {"restart", "restart", "closes the game and starts it again on the same data", 0, 0,
     [](Script& script, const Words&) { return script.Restart(ScriptHost::Farewell::Yes); }},
    {"kill", "kill", "the same, but the game gets no chance to say farewell", 0, 0,
     [](Script& script, const Words&) { return script.Restart(ScriptHost::Farewell::No); }},
};

// --- How a script is read ---

bool Script::Run(std::size_t firstLine) {
    std::ifstream stream(file);
    if (!stream) {
        LogError(fmt::format("{}: cannot be read", file));
        return false;
    }
    static const std::set<std::string> lasting = {"every", "stop", "watch", "server", "service"};
    std::string text;
    for (line = 0; std::getline(stream, text); ++line) {
        const Words words = SplitWords(text);
        if (words.empty() || (line < firstLine && !lasting.contains(words[0]))) continue;
        if (const std::string fault = RunLine(words); !fault.empty()) {
            LogError(fmt::format("{}:{}: {}: {}", file, line + 1, text, fault));
            return false;
        }
    }
    return true;
}

std::string Script::RunLine(const Words& line) {
    const auto* command = std::ranges::find(commands, line[0], &Command::name);
    if (command == std::end(commands)) return "unknown command";
    const Words words(line.begin() + 1, line.end());
    if (words.size() < command->fewestWords || words.size() > command->mostWords) {
        return "write it like: " + command->usage;
    }
    return command->run(*this, words);
}

// --- How time passes ---

std::string Script::PlayOn(double seconds, const std::function<bool()>& until) {
    const double end = Now().realTime + seconds;
    while (Now().realTime < end) {
        if (until && until()) return {};
        host.playFrame(frameSeconds);
        TellChanges();
        for (std::size_t i = 0; i < repeated.size(); ++i) {
            if (Now().realTime < repeated[i].next) continue;
            repeated[i].next += repeated[i].seconds;
            if (const std::string fault = RunLine(repeated[i].line); !fault.empty()) return fault;
        }
    }
    return until && !until() ? fmt::format("not within {} s", seconds) : "";
}

void Script::TellChanges() {
    for (Watched& what : watched) {
        const std::optional<Reading> reading = ReadGame(what.subject);
        std::string now = reading ? WriteReading(*reading) : "";
        if (now.empty() || now == what.last) continue;
        const int seconds = static_cast<int>(Now().realTime);
        LogInfo(
            fmt::format("{:3}:{:02}  {} {}", seconds / 60, seconds % 60, fmt::join(what.subject, " "), now));
        what.last = std::move(now);
    }
}

// --- The longer commands ---

std::string Script::RunOn(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]);
    return seconds ? PlayOn(*seconds) : "no time: " + words[0];
}

// Agrees to everything on the way, and asks again where the server did not answer.
std::string Script::BecomeReady(const Words&) {
    std::optional<double> arrived;
    const std::string fault = PlayOn(longestStart, [&arrived] {
        bool isHeldUp = IsSceneLoaded("Loading") || !IsSceneLoaded("MainGameplay");
        for (const char* answer : {"Accept", "Retry connection"}) {
            if (!FindControl(answer)) continue;
            PressControl(answer);
            isHeldUp = true;
        }
        if (isHeldUp) {
            arrived.reset();
        } else if (!arrived) {
            arrived = Now().realTime;
        }
        return arrived && Now().realTime >= *arrived + secondsForAnimations;
    });
    return fault.empty() ? "" : "the fight did not begin: " + fault;
}

std::string Script::Until(const Words& words) {
    const std::optional<double> longest = ReadSeconds(words.back());
    if (words[words.size() - 2] != "max" || !longest) return "say how long at most: max 60";
    const Condition condition = ReadCondition({words.begin(), words.end() - 2});
    // What is not there yet may still come; a condition that can never be read is told at the end.
    std::string unreadable;
    const std::string fault = PlayOn(*longest, [&] {
        bool holds = false;
        unreadable = TestCondition(condition, holds);
        return holds;
    });
    if (fault.empty()) return {};
    if (!unreadable.empty()) return unreadable;
    return fmt::format("{}; it is {}", fault, WriteReading(*ReadGame(condition.subject)));
}

std::string Script::Expect(const Words& words) {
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

std::string Script::Watch(const Words& subject) {
    watched.push_back({subject, ""});
    return {};
}

std::string Script::Every(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]);
    if (!seconds || *seconds <= 0) return "no time: " + words[0];
    repeated.push_back({*seconds, Now().realTime + *seconds, {words.begin() + 1, words.end()}});
    return {};
}

std::string Script::Stop(const Words&) {
    repeated.clear();
    return {};
}

std::string Script::Tap(const Words& place) {
    const std::optional<double> x = ReadNumber(place[0]), y = ReadNumber(place[1]);
    if (!x || !y) return "no place on the screen";
    SendTap({static_cast<float>(*x), static_cast<float>(*y)});
    return Heard("");
}

std::string Script::Hold(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[1]);
    const auto controls = ListControls();
    const auto control = std::ranges::find(controls, words[0], &Control::Name);
    if (!seconds) return "no time: " + words[1];
    if (control == controls.end()) return "the player does not see it";
    const Vec2 point = control->area.Center();
    SendTouch(0, TouchPhase::Down, point);
    const std::string fault = PlayOn(*seconds);
    SendTouch(0, TouchPhase::Up, point);
    return Heard(fault);
}

std::string Script::Open(const Words& screen) {
    CreateScreen(screen[0]);
    return PlayOn(secondsForAnimations);
}

std::string Script::StayAway(const Words& time) {
    const std::optional<double> seconds = ReadSeconds(time[0]);
    if (!seconds) return "no time: " + time[0];
    host.stayAway(*seconds);
    return {};
}

std::string Script::Restart(ScriptHost::Farewell farewell) {
    host.restart(farewell, line + 1);
    return "the game did not start again";
}

}  // namespace

bool PlayScript(const std::string& file, const ScriptHost& host, std::size_t firstLine) {
    return Script(file, host).Run(firstLine);
}

std::string DescribePlayScripts() {
    std::string text = "Commands of play scripts, one a line:\n";
    for (const Command& command : commands) text += fmt::format("  {:<28} {}\n", command.usage, command.help);
    return text + "\nWhat `until` and `expect` can read:\n" + DescribeReadings();
}
