#include "server/leaderboards.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/content/content.h"
#include "framework/number_text.h"
#include "platform/wall_clock.h"
#include "records/battle/campaign.h"
#include "records/save_text.h"

namespace {

constexpr std::size_t longestField = 80;  // bytes; each of the 20 letters of a name can take four
constexpr std::string_view populationResource = "population";

// Reads only the first element of the group, as the game does. Otherwise, a "|" in a player's name would
// break the rows of a board.
std::string CopyAttribute(const SaveGroups& save, SaveGroup group, int index) {
    std::string_view elements = save[group];
    return std::string(GetAttribute(CutPiece(elements, elementsSeparator).value_or(""), index));
}

// Where these values are in the save's group of rankable variables.
enum class Ranked { WeeklyTiles = 1, WeeklyPopulation, Power, WorldBossRecord, WorldBossScore };

template <Ranked value>
std::string GetRanked(const SaveGroups& save) {
    return CopyAttribute(save, SaveGroup::RankableVariables, static_cast<int>(value));
}

std::string GetPopulation(const SaveGroups& save) {
    std::string_view wallet = save[SaveGroup::Resources];
    while (const auto resource = CutPiece(wallet, elementsSeparator)) {
        if (GetAttribute(*resource, 0) == populationResource) return std::string(GetAttribute(*resource, 2));
    }
    return "0";
}

// A rival's weekly score right now. It grows over the week, like the scores of real players.
int SoFar(int atTheEnd) {
    constexpr std::int64_t day = 86400000, week = 7 * day, monday = 4 * day;  // 1970 began on a Thursday
    return static_cast<int>(atTheEnd * ((GetWallTime() - monday) % week) / week);
}

IdleNumber SoFar(IdleNumber atTheEnd) {
    const int percent = SoFar(100);
    if (percent == 0) return {};  // zero times a big number would be shown as "0A"
    return atTheEnd * Percent(percent);
}

// Boards are sorted by this number. Null for a value that the game cannot read.
using Score = std::optional<double>;

Score ScoreCount(const std::string& value) {
    int count = 0;
    return ReadInt(value, count) ? Score(count) : std::nullopt;
}

Score ScoreBigNumber(const std::string& value) {
    IdleNumber number;
    if (!number.ReadText(value) || !std::isfinite(number.value)) return {};
    return 3.0 * number.exponent + std::log10(std::max<double>(number.value, 0.1));
}

Score ScorePosition(const std::string& value) {
    const std::string position = value + attributesSeparator;
    const auto* difficulty = FindAsset<GlobalLevelDifficultySO>(GetAttribute(position, 0));
    int round = 0, stage = 0;
    if (!difficulty || !ReadInt(GetAttribute(position, 1), round) ||
        !ReadInt(GetAttribute(position, 2), stage))
        return {};
    if (round < 1 || round > roundsPerDifficulty || stage < 1 || stage > stagesPerRound) return {};
    return (1.0 * difficulty->difficultyTier * roundsPerDifficulty + round) * stagesPerRound + stage;
}

struct Board {
    std::string id;
    Score (*score)(const std::string& value);
    std::string (*ofPlayer)(const SaveGroups& save);
    std::string (*ofRival)(const ServerTablesSO::Rival& rival);
    bool isWeekly = false;  // the game sets its numbers back to 0 every Monday
};

const Board boards[] = {
    {"TotalPowerData", ScoreBigNumber, GetRanked<Ranked::Power>,
     [](const ServerTablesSO::Rival& rival) { return rival.power.ToString(); }},
    {"MineMaxDepth", ScoreCount,
     [](const SaveGroups& save) { return CopyAttribute(save, SaveGroup::MineDepth, 0); },
     [](const ServerTablesSO::Rival& rival) { return std::to_string(rival.mineDepth); }},
    {"TotalPopulationObtained", ScoreCount, GetPopulation,
     [](const ServerTablesSO::Rival& rival) { return std::to_string(rival.population); }},
    {"MaxProgressionData", ScorePosition,
     [](const SaveGroups& save) {
         return fmt::format("{}~{}~{}", GetAttribute(save[SaveGroup::MaxDifficulty], 0),
                            GetAttribute(save[SaveGroup::MaxDifficulty], 1),
                            GetAttribute(save[SaveGroup::MaxDifficulty], 2));
     },
     [](const ServerTablesSO::Rival& rival) {
         return fmt::format("{}~{}~{}", rival.difficulty, rival.round, rival.stage);
     }},
    {"WorldBossRecordDmg", ScoreBigNumber, GetRanked<Ranked::WorldBossRecord>,
     [](const ServerTablesSO::Rival& rival) { return SoFar(rival.worldBossRecord).ToString(); }, true},
    {worldBossScoreBoard, ScoreCount, GetRanked<Ranked::WorldBossScore>,
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.worldBossScore)); }, true},
    {"WeeklyMinedTiles", ScoreCount, GetRanked<Ranked::WeeklyTiles>,
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.weeklyTiles)); }, true},
    {"WeeklyPopulationObtained", ScoreCount, GetRanked<Ranked::WeeklyPopulation>,
     [](const ServerTablesSO::Rival& rival) { return std::to_string(SoFar(rival.weeklyPopulation)); }, true},
};

// The name under which a board's scores are stored. Weekly boards have a new list every week.
std::string ListOf(const std::string& id) {
    const auto* board = std::ranges::find(boards, id, &Board::id);
    return board != std::end(boards) && board->isWeekly ? id + ThisWeek() : id;
}

std::string Bounded(const std::string& field, const char* otherwise) {
    return field.empty() || field.size() > longestField ? otherwise : field;
}

// `row` has the columns user, player, name, value and character.
std::string WriteRow(const Database::Row& row, const std::string& asker) {
    return fmt::format("{}~{}~{}~{}|", row[2], row[0] == asker ? asker : "player-" + row[1], row[3], row[4]);
}

std::string WriteRivals(const Board& board, const ServerTablesSO& tables) {
    std::string rows;
    int number = 0;
    for (const ServerTablesSO::Rival& rival : tables.rivals) {
        rows +=
            fmt::format("{}~rival-{}~{}~{}|", rival.name, ++number, board.ofRival(rival), rival.character);
    }
    return rows;
}

}  // namespace

Leaderboards::Leaderboards(Database& database, UserRecords& users) : database(database), users(users) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS players (number INTEGER PRIMARY KEY, user TEXT NOT NULL UNIQUE)");
    // The table is stored in the order of the boards, so that the best of a million players are read as
    // quickly as those of a thousand.
    database.Run(R"(
        CREATE TABLE IF NOT EXISTS scores
        (list TEXT, isHidden INTEGER, score REAL, player INTEGER, user TEXT, name TEXT, value TEXT, character TEXT,
         PRIMARY KEY (list, isHidden, score DESC, player)) WITHOUT ROWID)");
    database.Run("CREATE UNIQUE INDEX IF NOT EXISTS scoresOfUser ON scores (user, list)");

    // Older servers left deleted players in this table.
    database.Run(R"(
        DELETE FROM players WHERE NOT EXISTS
        (SELECT 1 FROM saves WHERE saves.user = players.user AND archived = 0))");

    // If no player is listed yet, the saves may be from before scores were stored: enter them all.
    const auto anyPlayer = database.Run("SELECT 1 FROM players LIMIT 1");
    if (!anyPlayer || !anyPlayer->empty()) return;
    database.RunTogether([&] {
        auto save = users.FindSaveAfter("");
        while (save && Enter(save->user, save->text)) save = users.FindSaveAfter(save->user);
        return !save;
    });
}

bool Leaderboards::Enter(const std::string& user, const std::string& save) {
    if (!database.Change("DELETE FROM scores WHERE user = ?", {user})) return false;
    const SaveGroups groups(save);
    // The save of a deleted player is empty. Saves of older games may lack later groups, but the boards do
    // not use those.
    if (groups.count <= static_cast<int>(SaveGroup::RankableVariables))
        return database.Change("DELETE FROM players WHERE user = ?", {user});
    if (!database.Change("INSERT OR IGNORE INTO players (user) VALUES (?)", {user})) return false;

    const std::string name = Bounded(CopyAttribute(groups, SaveGroup::PlayerName, 1), "Soldier");
    const std::string character = Bounded(CopyAttribute(groups, SaveGroup::PlayerName, 2), "");
    // A developer's device appears only on boards that it requests itself.
    const char* isHidden = IsMakersDevice(user) ? "1" : "0";
    // Until the game has renewed the week, the save still has last week's numbers.
    const bool isOfLastWeek = users.HasOldWeek(user);
    return std::ranges::all_of(boards, [&](const Board& board) {
        if (board.isWeekly && isOfLastWeek) return true;
        const std::string value = Bounded(board.ofPlayer(groups), "");
        const Score score = board.score(value);
        if (!score || (board.id == worldBossScoreBoard && !users.IsEnrolled(user, board.id))) return true;
        return database.Change(
            "INSERT INTO scores SELECT ?, ?, ?, number, user, ?, ?, ? FROM players WHERE user = ?",
            {ListOf(board.id), isHidden, fmt::format("{}", *score), name, value, character, user});
    });
}

std::string Leaderboards::WriteRowOf(const std::string& user, const std::string& board,
                                     const std::string& asker) {
    const auto found =
        database.Run("SELECT user, player, name, value, character FROM scores WHERE user = ? AND list = ?",
                     {user, ListOf(board)});
    return found && !found->empty() ? WriteRow(found->front(), asker) : "";
}

std::string Leaderboards::WriteGlobalBoard(const std::string& id, const std::string& asker,
                                           const ServerTablesSO& tables) {
    const auto* board = std::ranges::find(boards, id, &Board::id);
    if (board == std::end(boards)) return {};
    const auto best = database.Run(R"(
        SELECT user, player, name, value, character FROM scores WHERE list = ? AND isHidden = 0
        ORDER BY score DESC, player LIMIT ?)",
                                   {ListOf(id), std::to_string(mostRows)});
    if (!best) return {};
    std::string rows;
    for (const Database::Row& row : *best) rows += WriteRow(row, asker);
    const bool hasAsker =
        std::ranges::any_of(*best, [&](const Database::Row& row) { return row[0] == asker; });
    if (!hasAsker) rows += WriteRowOf(asker, id, asker);
    return rows + WriteRivals(*board, tables);
}

std::string Leaderboards::WriteGroupBoard(const std::string& id, const std::string& asker,
                                          const ServerTablesSO& tables) {
    const auto* board = std::ranges::find(boards, id, &Board::id);
    const std::vector<std::string> group = users.GetGroup(asker, weeklyGroup);
    if (board == std::end(boards) || group.empty()) return {};
    std::string rows;
    for (const std::string& user : group) rows += WriteRowOf(user, id, asker);
    return rows + WriteRivals(*board, tables);
}
