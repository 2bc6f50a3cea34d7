#include "liveops/leaderboards/leaderboards.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "framework/number_text.h"
#include "framework/server_session.h"
#include "framework/stable_sort.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "stats/total_power.h"

namespace {

const AssetClasses<LeaderboardsSO> leaderboardClasses;

constexpr int keptRows = 100;  // rows kept of a board with `Keep::Best`

using Rows = std::vector<RankedUser>;

int CountStagesBefore(const GlobalLevelDifficultySO& difficulty, int round, int stage) {
    return ((difficulty.difficultyTier - 1) * roundsPerDifficulty + round - 1) * stagesPerRound + stage - 1;
}

std::string WriteBestPosition() {
    const GlobalLevelProgression& best = GetPlayerData()->maxGlobalLevelProgression;
    if (!best.currentLevelDifficulty) return "0";
    return std::to_string(
        CountStagesBefore(*best.currentLevelDifficulty, best.currentRound, best.currentStage));
}

std::string WriteMineDepth() {
    const auto mine = Shared<MineInstanceListSO>().GetUnique();
    return std::to_string(mine ? mine->mineMaxDepth : 0);
}

const RankableVariablesSO& Ranked() { return Shared<RankableVariablesSO>(); }

enum class Measure { BigNumber, Count, Position };
enum class Keep { Best, All };

struct Rules {
    std::string_view id;
    Measure measure;
    Keep keep;
    std::string (*writeOwnValue)();
};
constexpr Rules rulesOfBoards[leaderboardCount] = {
    {"TotalPowerData", Measure::BigNumber, Keep::Best,
     [] { return CalculateTotalPower(PowerFor::Leaderboard).ToString(); }},
    {"MineMaxDepth", Measure::Count, Keep::Best, WriteMineDepth},
    {"TotalPopulationObtained", Measure::Count, Keep::Best,
     [] { return std::to_string(GetOwned(kinds::population).amountInteger); }},
    {"MaxProgressionData", Measure::Position, Keep::Best, WriteBestPosition},
    {"WorldBossRecordDmg", Measure::BigNumber, Keep::Best,
     [] { return Ranked().worldBossRecordDmg.ToString(); }},
    {"TotalWorldBossScore", Measure::Count, Keep::All,
     [] { return std::to_string(Ranked().worldBossScore); }},
    {"WeeklyMinedTiles", Measure::Count, Keep::All, [] { return std::to_string(Ranked().weeklyMinedTiles); }},
    {"WeeklyPopulationObtained", Measure::Count, Keep::All,
     [] { return std::to_string(Ranked().weeklyPopsObtained); }},
};
constexpr const Rules* powerRules = &rulesOfBoards[static_cast<int>(Leaderboard::Power)];

// --- Reading ---

IdleNumber ReadBig(std::string_view text) {
    IdleNumber number;
    return number.ReadText(text) && number.value > 0 ? IdleNumber::NormalizeNumber(number) : IdleNumber{};
}

int ReadCount(std::string_view text) {
    int count = -1;
    ReadInt(text, count);
    return count;
}

// Cuts the value off the front of a row's fields and rewrites it: the server's own text is never shown.
std::optional<std::string> CutValue(std::string_view& fields, Measure measure) {
    const auto cut = [&] { return CutPiece(fields, attributesSeparator).value_or(""); };
    const std::string_view first = cut();
    if (measure == Measure::Count) {
        if (ReadCount(first) < 0) return {};
        return std::to_string(ReadCount(first));
    }
    if (measure == Measure::BigNumber) {
        IdleNumber number;
        if (first.empty() || !number.ReadText(first) || !std::isfinite(number.value) || number.value < 0)
            return {};
        return ReadBig(first).ToString();
    }
    const auto* difficulty = FindAsset<GlobalLevelDifficultySO>(first);
    const int round = ReadCount(cut()), stage = ReadCount(cut());
    if (!difficulty || round < 1 || round > roundsPerDifficulty || stage < 1 || stage > stagesPerRound)
        return {};
    return std::to_string(CountStagesBefore(*difficulty, round, stage));
}

Rows ReadRows(std::string_view reply, Measure measure) {
    Rows rows;
    while (auto fields = CutPiece(reply, elementsSeparator)) {
        const auto name = CutPiece(*fields, attributesSeparator), id = CutPiece(*fields, attributesSeparator);
        const auto value = CutValue(*fields, measure);
        if (!name || name->empty() || !id || !value) continue;
        rows.push_back({.Username = std::string(*name),
                        .Id = std::string(*id),
                        .Value = *value,
                        .IsCurrentUser = *id == GetServerSession().userID,
                        .Pfp = std::string(*fields)});
    }
    return rows;
}

void SetTieBreaks(Rows& rows, const Rows& powerRows) {
    std::map<std::string_view, IdleNumber> powers;
    for (const RankedUser& row : powerRows) powers.emplace(row.Id, ReadBig(row.Value));
    for (RankedUser& row : rows) row.untieValue = powers[row.Id];
}

// --- Ranking ---

int CompareValues(const RankedUser& left, const RankedUser& right, Measure measure) {
    if (measure == Measure::BigNumber) return ReadBig(left.Value).CompareTo(ReadBig(right.Value));
    const int leftCount = ReadCount(left.Value), rightCount = ReadCount(right.Value);
    return (leftCount > rightCount) - (leftCount < rightCount);
}

void Sort(Rows& rows, const Rules& rules) {
    StableSort(rows, [&](const RankedUser& left, const RankedUser& right) {
        const int order = CompareValues(left, right, rules.measure);
        return order != 0 ? order > 0 : left.untieValue > right.untieValue;
    });
}

// Players with equal power share a position: 1, 1, 3.
void Number(Rows& rows, const Rules& rules) {
    for (int i = 0; i < std::ssize(rows); ++i) {
        const bool shares =
            &rules == powerRules && i > 0 && CompareValues(rows[i], rows[i - 1], rules.measure) == 0;
        rows[i].Position = shares ? rows[i - 1].Position : i + 1;
    }
}

void KeepBestAndOwn(Rows& rows) {
    if (std::ssize(rows) <= keptRows) return;
    auto end = rows.begin() + keptRows;
    const auto own = std::ranges::find(rows, true, &RankedUser::IsCurrentUser);
    if (own != rows.end() && own >= end) std::iter_swap(end++, own);
    rows.erase(end, rows.end());
}

}  // namespace

void LeaderboardsSO::SetLeaderboard(std::string_view id, std::string_view reply) {
    const Rules* rules = std::ranges::find(rulesOfBoards, id, &Rules::id);
    if (rules == std::end(rulesOfBoards)) return;
    Rows rows = ReadRows(reply, rules->measure);
    if (rules != powerRules) SetTieBreaks(rows, GetRows(Leaderboard::Power));
    Sort(rows, *rules);
    Number(rows, *rules);
    if (rules->keep == Keep::Best) KeepBestAndOwn(rows);
    boards[rules - rulesOfBoards] = std::move(rows);
}

void LeaderboardsSO::UpdateRealTimeUserValues() {
    const PlayerProfileInstance* profile = GetPlayerProfile();
    if (!profile) return;
    for (const Rules& rules : rulesOfBoards) {
        Rows& rows = boards[&rules - rulesOfBoards];
        const auto findOwn = [&] { return std::ranges::find(rows, true, &RankedUser::IsCurrentUser); };
        const auto own = findOwn();
        if (own == rows.end()) continue;
        own->Value = rules.writeOwnValue();
        own->Username = profile->playerName;
        if (const auto& hero = GetPlayerData()->currentPlayerCharacter) own->Pfp = hero->GetModel()->ID;
        Sort(rows, rules);
        // If the player is far down the board, rows above his may be missing. So he keeps his position from
        // the full list.
        if (rules.keep == Keep::All || findOwn() - rows.begin() < shownLeaderboardRows) Number(rows, rules);
    }
}

void LeaderboardsSO::Fields(FieldList& fields) {
    fields("refreshGlobalLeaderboardsInterval", refreshGlobalLeaderboardsInterval);
    fields("refreshWeeklyLeaderboardsInterval", refreshWeeklyLeaderboardsInterval);
}
