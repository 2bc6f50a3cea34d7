#pragma once

#include <string>

#include "server/server_tables.h"
#include "server/user_records.h"

// Writes the leaderboards in the form that the game reads: a row for each player, closed by "|". The game
// sorts them.
//
//     MR LORD~d41d8cd9~12.5A~rook|
//
// Scores are read from the players' saves; the game does not send them. Anyone who knows a player's id can
// read or delete his save. So a board shows only the id of the player who requested it; all others have a
// stand-in, the same on every board.
class Leaderboards {
public:
    Leaderboards(Database& database, UserRecords& users);

    // Updates the player's scores from his save. If the save is incomplete, he is taken off all boards.
    bool Enter(const std::string& user, const std::string& save);

    // Lists the best players and, if he has a score, the player who requested the board.
    std::string WriteGlobalBoard(const std::string& board, const std::string& asker,
                                 const ServerTablesSO& tables);
    static constexpr int mostRows = 1000;
    // Lists the group of the player who requested this weekly board; empty if the player has none.
    std::string WriteGroupBoard(const std::string& board, const std::string& asker,
                                const ServerTablesSO& tables);

private:
    std::string WriteRowOf(const std::string& user, const std::string& board, const std::string& asker);

    Database& database;
    UserRecords& users;
};

// Players join a weekly group under this name. Each group has several boards.
constexpr const char* weeklyGroup = "Group";
// A global board that restarts every Monday. Players have to join it again each week to appear on it.
constexpr const char* worldBossScoreBoard = "TotalWorldBossScore";
