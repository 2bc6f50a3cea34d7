#include "scenes/app_options.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "platform/application.h"

namespace {

constexpr float leastPixels = 100;  // the least width and height of the screen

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
    bool (*read)(const std::string& value, AppOptions& options);  // false: the value cannot be read
    Audience audience = Audience::Players;
};

template <auto option>
bool ReadInto(const std::string& value, AppOptions& options) {
    return Read(value, options.*option);
}

const std::vector<OptionLine> optionLines = {
    {"--headless", "", "runs without a window or sound, as fast as the machine can",
     ReadInto<&AppOptions::headless>, Audience::Developers},
    {"--script", "FILE", "plays this script; exits with 0 if every line succeeded",
     ReadInto<&AppOptions::script>, Audience::Developers},
    {"--data", "FOLDER", "where the player's files are kept (~/.local/share/rotvane)",
     ReadInto<&AppOptions::data>},
    {"--verbose", "", "shows the whole log; otherwise it goes to log.txt in the data folder",
     ReadInto<&AppOptions::verbose>},
    {"--size", "WIDTHxHEIGHT", "size of the screen in pixels, such as 1080x2400",
     [](const std::string& value, AppOptions& options) {
         const std::size_t cross = value.find('x');
         return cross != std::string::npos && Read(value.substr(0, cross), options.size.x) &&
                Read(value.substr(cross + 1), options.size.y) && options.size.x >= leastPixels &&
                options.size.y >= leastPixels;
     }},
    {"--draw", "card|processor", "draws with this one, even if the other is faster",
     [](const std::string& value, AppOptions& options) {
         options.drawing = value == "card" ? Window::Drawing::WithCard : Window::Drawing::WithProcessor;
         return value == "card" || value == "processor";
     }},
    {"--frames", "COUNT", "closes the window after this many frames and says how long they took",
     ReadInto<&AppOptions::frames>},
    {"--scene", "NAME", "starts with this scene instead of the game's first one",
     ReadInto<&AppOptions::firstScene>, Audience::Developers},
    {"--showroom", "", "shows what the game is made of: controls, figures, effects, sounds",
     [](const std::string&, AppOptions& options) { return Read("Showroom", options.firstScene); },
     Audience::Developers},
    {"--developer", "", "opens the developers' window and shows the log on the terminal",
     ReadInto<&AppOptions::developer>, Audience::Developers},
    {"--content", "FOLDER", "loads the content from this folder; the builders save there",
     ReadInto<&AppOptions::content>, Audience::Developers},
    {"--server", "URL", "plays on the game server at this address",
     [](const std::string& value, AppOptions& options) {
         // Browsers show an address with a "/" at its end, but every path begins with one.
         return Read(value.substr(0, value.find_last_not_of('/') + 1), options.serverUrl);
     }},
    {"--server-only", "PORT", "runs only the game server, for other games; 0 takes any free port",
     ReadInto<&AppOptions::serverPort>},
    {"--go-on", "LINE:SECONDS:ERRORS", "where a play script continues; only the game itself uses this",
     [](const std::string& value, AppOptions& options) {
         const std::size_t first = value.find(':'), last = value.rfind(':');
         return first != last && Read(value.substr(0, first), options.scriptLine) &&
                Read(value.substr(first + 1, last - first - 1), options.secondsPlayed) &&
                Read(value.substr(last + 1), options.errorsBefore);
     },
     Audience::Developers},
    {"--version", "", "prints the game's version", ReadInto<&AppOptions::version>},
    {"--help", "", "this page; -h does the same", ReadInto<&AppOptions::help>},
};

}  // namespace

std::string ReadOptions(const std::vector<std::string>& words, AppOptions& options) {
    for (std::size_t i = 0; i < words.size(); ++i) {
        const auto line = std::ranges::find(optionLines, words[i], &OptionLine::name);
        if (line == optionLines.end()) return "Unknown option: " + words[i];
        const bool needsValue = !line->usage.empty();
        if (needsValue && i + 1 == words.size()) return fmt::format("{} needs {}", words[i], line->usage);
        const std::string value = needsValue ? words[++i] : "";
        if (!line->read(value, options)) return fmt::format("{} cannot be \"{}\"", line->name, value);
    }
    if (options.headless && options.script.empty()) return "--headless needs --script, which plays the game";
    if (options.serverPort > 65535) return "--server-only needs a port up to 65535";
    if (options.developer && !options.headless) options.verbose = true;  // the pages write to the log
    if (options.data.empty()) options.data = FindUsualDataFolder();
    return {};
}

std::string DescribeOptions(Audience reader) {
    std::string text = "Without options, the game starts in a window.\n\n";
    for (const OptionLine& line : optionLines) {
        if (line.audience > reader) continue;
        text +=
            fmt::format("  {:<28} {}\n", line.name + (line.usage.empty() ? "" : " ") + line.usage, line.help);
    }
    if (reader == Audience::Developers)
        text += "\n./play --help commands lists the commands of play scripts.\n";
    return text;
}
