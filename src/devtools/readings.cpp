#include "devtools/readings.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/objects/scenes.h"
#include "platform/log.h"

namespace {

struct Source {
    std::string name, help;
    std::optional<Reading> (*read)(const std::vector<std::string>& words);
};

const Source sources[] = {
    {"scenes", "names of the loaded scenes",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         std::string names;
         for (const Scene* scene : GetLoadedScenes()) names += (names.empty() ? "" : " ") + scene->name;
         return names;
     }},
    {"errors", "how many errors were logged",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return static_cast<double>(CountLoggedErrors());
     }},
};

}  // namespace

std::optional<Reading> ReadGame(const std::vector<std::string>& words) {
    if (words.empty()) return {};
    const auto* source = std::ranges::find(sources, words[0], &Source::name);
    return source == std::end(sources) ? std::nullopt : source->read(words);
}

std::string DescribeReadings() {
    std::string text;
    for (const Source& source : sources) text += fmt::format("  {:<28} {}\n", source.name, source.help);
    return text;
}
