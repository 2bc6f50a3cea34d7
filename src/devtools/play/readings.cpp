#include "devtools/play/readings.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <bit>
#include <fstream>
#include <functional>

#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_unit_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/interface/controls.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "stats/total_power.h"

namespace {

using Words = std::vector<std::string>;

// --- What decides the fight ---

class Hash {
public:
    void Add(std::uint32_t value) { sum = (sum ^ value) * 16777619u; }
    void Add(int value) { Add(static_cast<std::uint32_t>(value)); }
    void Add(float value) { Add(std::bit_cast<std::uint32_t>(value)); }
    void Add(IdleNumber number) {
        Add(number.value);
        Add(number.exponent);
    }
    void Add(const BattleUnitController& unit) {
        const Vec3 place = unit.GetObject().GetWorldPosition();
        Add(place.x);
        Add(place.y);
        Add(unit.healthInstance.CurrentValue);
        Add(unit.atkInstance.CurrentValue);
    }
    std::uint32_t Get() const { return sum; }

private:
    std::uint32_t sum = 2166136261u;
};

std::uint32_t HashFight() {
    Hash hash;
    if (const GlobalLevelProgression* position = PlayerBattleManager::GetPosition()) {
        for (int part : {position->currentRound, position->currentStage, position->currentWave})
            hash.Add(part);
    }
    if (const PlayerGameplayDataInstance* player = GetPlayerData()) {
        for (const auto& statistic : player->Statistics) hash.Add(statistic->level);
    }
    for (const auto& held : Shared<ResourceInstanceListSO>().GetItems()) {
        hash.Add(held->amountInteger);
        hash.Add(held->amountIdleNumber);
    }
    if (const AllyController* soldier = PlayerBattleManager::GetSoldier()) hash.Add(*soldier);
    if (const auto* spawner = Singleton<SpawnManager>::get()) {
        for (const Ref<BattleUnitController>& enemy : spawner->currentSpawnedEnemies) {
            if (enemy) hash.Add(*enemy);
        }
    }
    return hash.Get();
}

// --- What can be read ---

// Asks the player's record; none while there is no player.
template <class Ask>
auto OfPlayer(Ask ask) {
    return [ask](const Words&) -> std::optional<Reading> {
        const PlayerGameplayDataInstance* player = GetPlayerData();
        if (!player) return {};
        return ask(*player);
    };
}

template <auto part>
double GetPosition(const PlayerGameplayDataInstance& player) {
    return player.globalLevelProgression.*part;
}

std::string ListLevels(const PlayerGameplayDataInstance& player) {
    std::string levels;
    for (const auto& statistic : player.Statistics) levels += std::to_string(statistic->level) + " ";
    return levels;
}

std::optional<Reading> ReadLevel(const Words& words) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || words.size() < 2) return {};
    for (const auto& statistic : player->Statistics) {
        if (statistic->GetModel()->nameStatistic == words[1]) return static_cast<double>(statistic->level);
    }
    return {};
}

std::optional<Reading> CountEnemies(const Words&) {
    const auto* spawner = Singleton<SpawnManager>::get();
    if (!spawner) return {};
    return static_cast<double>(spawner->currentSpawnedEnemies.size());
}

std::string ListButtons(const Words&) {
    std::string names;
    for (const Control& control : ListControls()) names += control.Name() + " ";
    return names;
}

std::string ListScenes(const Words&) {
    std::string names;
    for (const Scene* scene : GetLoadedScenes()) names += (names.empty() ? "" : " ") + scene->name;
    return names;
}

double MeasureMemory(const Words&) {
    double total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

struct Source {
    std::string name, help;
    std::function<std::optional<Reading>(const Words& words)> read;
};

const Source sources[] = {
    {"scenes", "names of the loaded scenes", ListScenes},
    {"power", "the player's total power",
     [](const Words&) { return CalculateTotalPower(PowerFor::Player).ToDouble(); }},
    {"level", "level of a statistic: level Attack", ReadLevel},
    {"bought", "the levels of all statistics, in the order of the screen", OfPlayer(ListLevels)},
    {"sees", "buttons before the player: until sees Accept max 20", ListButtons},
    {"screen", "open screens and windows: until screen Settings max 10",
     [](const Words&) { return fmt::format("{}", fmt::join(ListOpenScreens(), " ")); }},
    {"position", "where the player fights: normal-3-7",
     OfPlayer([](const auto& player) { return player.globalLevelProgression.GetCurrentDifficultyString(); })},
    {"best", "the furthest he came", OfPlayer([](const auto& player) {
         return player.maxGlobalLevelProgression.GetCurrentDifficultyString();
     })},
    {"round", "of the player's position; also: stage, wave",
     OfPlayer(GetPosition<&GlobalLevelProgression::currentRound>)},
    {"stage", "", OfPlayer(GetPosition<&GlobalLevelProgression::currentStage>)},
    {"wave", "", OfPlayer(GetPosition<&GlobalLevelProgression::currentWave>)},
    {"notes", "what outside services were asked for last: expect notes ACCOUNT:DELETE",
     [](const Words&) { return fmt::format("{}", fmt::join(GetServiceNotes(), " ")); }},
    {"page", "the last one that the game opened in the browser",
     [](const Words&) { return GetLastOpenedUrl(); }},
    {"quits", "1 once the game wants to end",
     [](const Words&) { return TheApplication().quits ? 1.0 : 0.0; }},
    {"enemies", "how many stand on the field", CountEnemies},
    {"state", "a number for all that decides the fight: equal seeds and scripts give equal ones",
     [](const Words&) { return static_cast<double>(HashFight()); }},
    {"memory", "megabytes that the game uses", MeasureMemory},
    {"errors", "how many errors were logged",
     [](const Words&) { return static_cast<double>(CountLoggedErrors()); }},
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
