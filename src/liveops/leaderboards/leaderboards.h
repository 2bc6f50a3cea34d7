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

// One row of a board, made from the server's reply.
struct RankedUser {
    std::string Username, Id;
    // A big number or a count, depending on the board. The campaign's board counts the stages passed.
    std::string Value;
    IdleNumber untieValue;  // the player's power, which breaks ties
    int Position = 0;
    bool IsCurrentUser = false;
    std::string Pfp;  // ID of the hero whose head the row shows
};

// The boards as last received. Get them with `Shared`. They are never saved, but survive a change of mode.
class LeaderboardsSO : public Asset {
public:
    int refreshGlobalLeaderboardsInterval = 300, refreshWeeklyLeaderboardsInterval = 300;  // seconds

    const std::vector<RankedUser>& GetRows(Leaderboard board) const {
        return boards[static_cast<int>(board)];
    }
    // Replaces the rows of the board with this ID ("MineMaxDepth") with the server's, and ranks them. Rows
    // that cannot be read are left out. Ties are broken by the power board, so set that one first.
    void SetLeaderboard(std::string_view id, std::string_view reply);
    // Updates the player's own rows to his current values. The server only knows those of his last save.
    void UpdateRealTimeUserValues();

    void Fields(FieldList& fields) override;

private:
    std::array<std::vector<RankedUser>, leaderboardCount> boards;
};
