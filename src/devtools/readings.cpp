#include "devtools/readings.h"

#include <fmt/format.h>

#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "battle/door.h"
#include "devtools/fight_commands.h"
#include "engine/interface/controls.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "records/player.h"
#include "records/shared.h"
#include "stats/door.h"

namespace {

struct Source {
    std::string name, help;
    std::optional<Reading> (*read)(const std::vector<std::string>& words);
};

template <auto part>
std::optional<Reading> ReadPosition(const std::vector<std::string>&) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return {};
    return static_cast<double>(player->globalLevelProgression.*part);
}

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
    {"bought", "the levels of all statistics, in the order of the screen",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         const PlayerGameplayDataInstance* player = GetPlayerData();
         if (!player) return {};
         std::string levels;
         for (const auto& statistic : player->Statistics) levels += std::to_string(statistic->level) + " ";
         return levels;
     }},
    {"sees", "buttons before the player: until sees Accept max 20",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         std::string names;
         for (const Control& control : ListControls()) names += control.Name() + " ";
         return names;
     }},
    {"screen", "open screens and windows: until screen Settings max 10",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return fmt::format("{}", fmt::join(ListOpenScreens(), " "));
     }},
    {"position", "where the player fights: normal-3-7",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         const PlayerGameplayDataInstance* player = GetPlayerData();
         if (!player) return {};
         return player->globalLevelProgression.GetCurrentDifficultyString();
     }},
    {"best", "the furthest he came",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         const PlayerGameplayDataInstance* player = GetPlayerData();
         if (!player) return {};
         return player->maxGlobalLevelProgression.GetCurrentDifficultyString();
     }},
    {"round", "of the player's position; also: stage, wave",
     ReadPosition<&GlobalLevelProgression::currentRound>},
    {"stage", "", ReadPosition<&GlobalLevelProgression::currentStage>},
    {"wave", "", ReadPosition<&GlobalLevelProgression::currentWave>},
    {"notes", "what outside services were asked for last: expect notes ACCOUNT:DELETE",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return fmt::format("{}", fmt::join(GetServiceNotes(), " "));
     }},
    {"page", "the last one that the game opened in the browser",
     [](const std::vector<std::string>&) -> std::optional<Reading> { return GetLastOpenedUrl(); }},
    {"quits", "1 once the game wants to end",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return TheApplication().quits ? 1.0 : 0.0;
     }},
    {"enemies", "how many stand on the field",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         const auto* spawner = Singleton<SpawnManager>::get();
         return spawner ? std::optional<Reading>(static_cast<double>(spawner->currentSpawnedEnemies.size()))
                        : std::nullopt;
     }},
    {"state", "a number for all that decides the fight: equal seeds and scripts give equal ones",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         return static_cast<double>(HashFight());
     }},
    {"memory", "megabytes that the game uses",
     [](const std::vector<std::string>&) -> std::optional<Reading> {
         double total = 0, resident = 0;
         std::ifstream("/proc/self/statm") >> total >> resident;
         return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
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
    for (const Source& source : sources) {
        if (!source.help.empty()) text += fmt::format("  {:<28} {}\n", source.name, source.help);
    }
    return text;
}
