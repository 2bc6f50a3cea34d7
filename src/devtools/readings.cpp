#include "devtools/readings.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/objects/scenes.h"
#include "platform/log.h"
#include "records/player.h"
#include "records/shared.h"
#include "stats/door.h"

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
    {"power", "the player's total power",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return CalculateTotalPower(PowerFor::Player).ToDouble();
     }},
    {"level", "level of a statistic: level Attack",
     [](const std::vector<std::string>& words) -> std::optional<Reading> {
         const PlayerGameplayDataInstance* player = GetPlayerData();
         if (!player || words.size() < 2) return {};
         for (const auto& statistic : player->Statistics) {
             if (statistic->GetModel()->nameStatistic == words[1])
                 return static_cast<double>(statistic->level);
         }
         return {};
     }},
    {"errors", "how many errors were logged",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return static_cast<double>(CountLoggedErrors());
     }},
};

// "gold", "gems": what the player owns, by its name in content.
std::optional<Reading> ReadWallet(const std::string& kind) {
    const ResourceAmount* held =
        Shared<ResourceInstanceListSO>().Find(FindAsset<ResourceConfigurationSO>(kind));
    if (!held) return {};
    return held->GetModel()->resourceType == ResourceDataType::isIdleNumber
               ? held->amountIdleNumber.ToDouble()
               : held->amountInteger;
}

}  // namespace

std::optional<Reading> ReadGame(const std::vector<std::string>& words) {
    if (words.empty()) return {};
    const auto* source = std::ranges::find(sources, words[0], &Source::name);
    return source == std::end(sources) ? ReadWallet(words[0]) : source->read(words);
}

std::string DescribeReadings() {
    std::string text = "  gold, gems, ...             how much of it the player has\n";
    for (const Source& source : sources) text += fmt::format("  {:<28} {}\n", source.name, source.help);
    return text;
}
