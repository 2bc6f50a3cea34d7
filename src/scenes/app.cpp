#include "scenes/app.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <functional>

#include "devtools/door.h"
#include "engine/clock.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"
#include "platform/log.h"

namespace {

template <class Number>
bool Read(const std::string& text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

struct OptionLine {
    std::string name, usage, help;
    bool (*read)(const std::string& value, AppOptions& options);  // false: cannot be read
};

const std::vector<OptionLine> optionLines = {
    {"--headless", "", "without a window and without sound, as fast as the machine can",
     [](const std::string&, AppOptions& options) { return options.headless = true; }},
    {"--script", "FILE", "plays from a player's notes, and ends with 0 if every line held",
     [](const std::string& value, AppOptions& options) { return !(options.script = value).empty(); }},
    {"--data", "FOLDER", "where the player's files are kept (data)",
     [](const std::string& value, AppOptions& options) { return !(options.data = value).empty(); }},
    {"--size", "1080x2400", "size of the screen in pixels",
     [](const std::string& value, AppOptions& options) {
         const std::size_t cross = value.find('x');
         return cross != std::string::npos && Read(value.substr(0, cross), options.size.x) &&
                Read(value.substr(cross + 1), options.size.y) && options.size.x >= 100 &&
                options.size.y >= 100;
     }},
    {"--scene", "NAME", "begins with another scene than the game's first one",
     [](const std::string& value, AppOptions& options) { return !(options.firstScene = value).empty(); }},
    {"--showroom", "", "shows what the game is made of: controls, figures, effects, sounds",
     [](const std::string&, AppOptions& options) { return !(options.firstScene = "Showroom").empty(); }},
    {"--server", "URL", "plays with a game server elsewhere",
     [](const std::string& value, AppOptions& options) { return !(options.serverUrl = value).empty(); }},
    {"--server-only", "PORT", "runs only the game server, for other games to reach",
     [](const std::string& value, AppOptions& options) { return Read(value, options.serverPort); }},
    {"--script-line", "N", "where a restarted play script goes on",
     [](const std::string& value, AppOptions& options) { return Read(value, options.scriptLine); }},
    {"--clock-offset", "SECONDS", "how far the game's day is ahead of this machine's",
     [](const std::string& value, AppOptions& options) { return Read(value, options.clockOffset); }},
    {"--help", "", "this page", [](const std::string&, AppOptions& options) { return options.help = true; }},
};

std::string DescribeOptions() {
    std::string text = "./play starts the game.\n\n";
    for (const OptionLine& line : optionLines) {
        text +=
            fmt::format("  {:<28} {}\n", line.name + (line.usage.empty() ? "" : " ") + line.usage, line.help);
    }
    return text;
}

}  // namespace

std::string ReadOptions(const std::vector<std::string>& words, AppOptions& options) {
    for (std::size_t i = 0; i < words.size(); ++i) {
        const auto line = std::ranges::find(optionLines, words[i], &OptionLine::name);
        if (line == optionLines.end()) return "Unknown: " + words[i];
        const bool needsValue = !line->usage.empty();
        if (needsValue && i + 1 == words.size()) return fmt::format("{} needs {}", words[i], line->usage);
        const std::string value = needsValue ? words[++i] : "";
        if (!line->read(value, options)) return fmt::format("{} cannot be \"{}\"", line->name, value);
    }
    return {};
}

int RunApp(const AppOptions& options) {
    if (options.help) {
        fmt::print("{}\n{}", DescribeOptions(), PlayScript::Describe());
        return 0;
    }
    LoadScene(options.firstScene);

    PlayScript::Host host;
    host.playFrame = [](float seconds) { StepFrame(seconds); };
    host.stayAway = [](double) {};
    host.restart = [](PlayScript::Host::Farewell, std::size_t) {};
    const bool held = PlayScript(options.script, host).Run(options.scriptLine);
    UnloadEverything();
    return held ? 0 : 1;
}
