#include "server/leaderboards.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/wall_clock.h"
#include "records/save_text.h"

namespace {

constexpr std::size_t longestName = 60;  // bytes
constexpr std::string_view populationResource = "population";

std::string FirstAttribute(const SaveGroups& save, SaveGroup group, int index) {
    return std::string(GetAttribute(save[group], index));
}

std::string GetPopulation(const SaveGroups& save) {
    std::string_view wallet = save[SaveGroup::Resources];
    while (const auto resource = CutPiece(wallet, elementsSeparator)) {
        if (GetAttribute(*resource, 0) == populationResource) return std::string(GetAttribute(*resource, 2));
    }
    return "0";
}

// How much of a rival's week is over, so that weekly scores grow as players' do.
int SoFar(int atTheEnd) {
    constexpr std::int64_t week = 7 * std::int64_t{86400000}, monday = 4 * std::int64_t{86400000};
    return static_cast<int>(atTheEnd * ((GetWallTime() - monday) % week) / week);
}

struct Board {
    std::string id;
    std::string (*ofPlayer)(const SaveGroups& save);
    std::string (*ofRival)(const ServerTablesSO::Rival& rival);
};

const Board boards[] = {
    {"TotalPowerData",
     [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::RankableVariables, 3); },
     [](const ServerTablesSO::Rival& rival) { return rival.power.ToString(); }},
    {"MineMaxDepth", [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::MineDepth, 0); },
     [](const ServerTablesSO::Rival& rival) { return std::to_string(rival.mineDepth); }},
    {"TotalPopulationObtained", GetPopulation,
     [](const ServerTablesSO::Rival& rival) { return std::to_string(rival.population); }},
    {"MaxProgressionData",
     [](const SaveGroups& save) {
         return fmt::format("{}~{}~{}", GetAttribute(save[SaveGroup::MaxDifficulty], 0),
                            GetAttribute(save[SaveGroup::MaxDifficulty], 1),
                            GetAttribute(save[SaveGroup::MaxDifficulty], 2));
     },
     [](const ServerTablesSO::Rival& rival) {
         return fmt::format("{}~{}~{}", rival.difficulty, rival.round, rival.stage);
     }},
    {"WorldBossRecordDmg",
     [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::RankableVariables, 4); },
     [](const ServerTablesSO::Rival& rival) { return rival.worldBossRecord.ToString(); }},
    {"TotalWorldBossScore",
     [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::RankableVariables, 5); },
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.worldBossScore)); }},
    {"WeeklyMinedTiles",
     [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::RankableVariables, 1); },
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.weeklyTiles)); }},
    {"WeeklyPopulationObtained",
     [](const SaveGroups& save) { return FirstAttribute(save, SaveGroup::RankableVariables, 2); },
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.weeklyPopulation)); }},
};

std::string WriteRow(std::string name, const std::string& user, const std::string& values,
                     const std::string& character) {
    if (name.empty() || name.size() > longestName) name = "Soldier";
    return fmt::format("{}~{}~{}~{}|", name, user, values, character);
}

template <class IsShown>
std::string WriteRows(const std::string& id, UserRecords& users, const ServerTablesSO& tables,
                      IsShown isShown) {
    const auto* board = std::ranges::find(boards, id, &Board::id);
    if (board == std::end(boards)) return {};
    std::string rows;
    for (const UserRecords::Save& save : users.GetAllSaves()) {
        const SaveGroups groups(save.text);
        // A save that was cut before these groups has nothing to show.
        if (groups.count < saveGroupCount || !isShown(save.user)) continue;
        rows += WriteRow(FirstAttribute(groups, SaveGroup::PlayerName, 1), save.user, board->ofPlayer(groups),
                         FirstAttribute(groups, SaveGroup::PlayerName, 2));
    }
    for (std::size_t i = 0; i < tables.rivals.size(); ++i) {
        const ServerTablesSO::Rival& rival = tables.rivals[i];
        rows += WriteRow(rival.name, fmt::format("rival-{}", i + 1), board->ofRival(rival), rival.character);
    }
    return rows;
}

bool IsOneOf(const std::vector<std::string>& users, const std::string& user) {
    return std::ranges::find(users, user) != users.end();
}

}  // namespace

std::string WriteGlobalBoard(const std::string& board, const std::string& asker, UserRecords& users,
                             const ServerTablesSO& tables) {
    const bool isResetWeekly = board == "TotalWorldBossScore";
    const std::vector<std::string> enrolled =
        isResetWeekly ? users.GetEnrolled(board) : std::vector<std::string>();
    return WriteRows(board, users, tables, [&](const std::string& user) {
        // The makers' own devices stand on no board but their own.
        const bool isStranger = user.starts_with('!') && user != asker;
        return !isStranger && (!isResetWeekly || IsOneOf(enrolled, user));
    });
}

std::string WriteGroupBoard(const std::string& board, const std::string& asker, UserRecords& users,
                            const ServerTablesSO& tables) {
    const std::vector<std::string> group = users.GetGroup(asker, weeklyGroup);
    if (group.empty()) return {};
    return WriteRows(board, users, tables, [&](const std::string& user) { return IsOneOf(group, user); });
}
