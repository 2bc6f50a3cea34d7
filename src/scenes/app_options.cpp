#include "scenes/app_options.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "platform/application.h"

namespace {

constexpr float leastPixels = 100;  // of a side of the screen

template <class Number>
bool Read(const std::string& text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}
bool Read(const std::string& text, std::string& word) {
    word = text;
    return !text.empty();
}
bool Read(const std::string&, bool& isWanted) {
    isWanted = true;
    return true;
}

struct OptionLine {
    std::string name, usage, help;
    bool (*read)(const std::string& value, AppOptions& options);  // false: cannot be read
};

template <auto option>
bool ReadInto(const std::string& value, AppOptions& options) {
    return Read(value, options.*option);
}

const std::vector<OptionLine> optionLines = {
    {"--headless", "", "without a window and without sound, as fast as the machine can",
     ReadInto<&AppOptions::headless>},
    {"--script", "FILE", "plays from a player's notes, and ends with 0 if every line held",
     ReadInto<&AppOptions::script>},
    {"--data", "FOLDER", "where the player's files are kept (~/.local/share/rotvane)",
     ReadInto<&AppOptions::data>},
    {"--verbose", "", "shows the whole log; else it goes to log.txt among the player's files",
     ReadInto<&AppOptions::verbose>},
    {"--size", "1080x2400", "size of the screen in pixels",
     [](const std::string& value, AppOptions& options) {
         const std::size_t cross = value.find('x');
         return cross != std::string::npos && Read(value.substr(0, cross), options.size.x) &&
                Read(value.substr(cross + 1), options.size.y) && options.size.x >= leastPixels &&
                options.size.y >= leastPixels;
     }},
    {"--draw", "card|processor", "draws with that, also where the other is faster",
     [](const std::string& value, AppOptions& options) {
         options.drawing = value == "card" ? Window::Drawing::WithCard : Window::Drawing::WithProcessor;
         return value == "card" || value == "processor";
     }},
    {"--frames", "COUNT", "closes the window after so many pictures, and tells how long they took",
     ReadInto<&AppOptions::frames>},
    {"--scene", "NAME", "begins with another scene than the game's first one",
     ReadInto<&AppOptions::firstScene>},
    {"--showroom", "", "shows what the game is made of: controls, figures, effects, sounds",
     [](const std::string&, AppOptions& options) { return Read("Showroom", options.firstScene); }},
    {"--developer", "", "shows the developers' window over the game, and their log on the terminal",
     ReadInto<&AppOptions::developer>},
    {"--content", "FOLDER", "loads other content than the game's own; the builders save there",
     ReadInto<&AppOptions::content>},
    {"--server", "URL", "plays with a game server elsewhere", ReadInto<&AppOptions::serverUrl>},
    {"--server-only", "PORT", "runs only the game server, for other games to reach; 0: at any free port",
     ReadInto<&AppOptions::serverPort>},
    {"--go-on", "LINE:SECONDS:ERRORS",
     "how a play script goes on after a restart; the game gives this to itself",
     [](const std::string& value, AppOptions& options) {
         const std::size_t first = value.find(':'), last = value.rfind(':');
         return first != last && Read(value.substr(0, first), options.scriptLine) &&
                Read(value.substr(first + 1, last - first - 1), options.secondsPlayed) &&
                Read(value.substr(last + 1), options.errorsBefore);
     }},
    {"--help", "", "this page", ReadInto<&AppOptions::help>},
};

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
    if (options.headless && options.script.empty())
        return "--headless needs --script: nobody else would play";
    if (options.serverPort > 65535) return "--server-only needs a port up to 65535";
    if (options.developer && !options.headless) options.verbose = true;  // the pages answer in the log
    if (options.data.empty()) options.data = FindUsualDataFolder();
    return {};
}

std::string DescribeOptions() {
    std::string text = "./play starts the game.\n\n";
    for (const OptionLine& line : optionLines) {
        text +=
            fmt::format("  {:<28} {}\n", line.name + (line.usage.empty() ? "" : " ") + line.usage, line.help);
    }
    return text;
}
