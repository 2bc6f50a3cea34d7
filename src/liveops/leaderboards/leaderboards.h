#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "framework/idle_number.h"

enum class Leaderboard {
    Power,
    Mine,
    Population,
    Progression,
    WorldBossRecordDmg,
    WorldBossScore,
    WeeklyMine,
    WeeklyPopulation
};
constexpr int leaderboardCount = 8;
constexpr int shownLeaderboardRows = 20;

// One row of a board. All of it comes from the server.
struct RankedUser {
    std::string Username, Id;
    // A big number or a count, as the board has it. A place in the campaign counts the stages before it.
    std::string Value;
    IdleNumber untieValue;  // his power
    int Position = 0;
    bool IsCurrentUser = false;
    std::string Pfp;  // the ID of the hero whose head stands for him
};

// The boards as they were last received. Found with `Shared`, and never saved: they outlive a change of mode.
class LeaderboardsSO : public Asset {
public:
    int refreshGlobalLeaderboardsInterval = 300, refreshWeeklyLeaderboardsInterval = 300;  // seconds

    const std::vector<RankedUser>& GetRows(Leaderboard board) const {
        return boards[static_cast<int>(board)];
    }
    // Takes the server's rows in place of those of the board with this id ("MineMaxDepth"), and ranks them.
    // A row that cannot be read is left out. Ties are broken by the board of power, so that comes first.
    void SetLeaderboard(std::string_view id, std::string_view reply);
    // The server knows the player only by his last save: his own rows get the values of this moment.
    void UpdateRealTimeUserValues();

    void Fields(FieldList& fields) override;

private:
    std::array<std::vector<RankedUser>, leaderboardCount> boards;
};
