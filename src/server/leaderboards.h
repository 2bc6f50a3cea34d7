#pragma once

#include <string>

#include "server/server_tables.h"
#include "server/user_records.h"

// The boards as the game reads them: a row for each player, closed by "|". The game sorts them.
//
//     MR LORD~d41d8cd9~12.5A~soldier|
//
// What players have reached stands in their saves; nobody sends scores. An id is all that it takes to read or
// delete a player, so only the asker's own row has his; the others have a stand-in, the same on every board.
class Leaderboards {
public:
    Leaderboards(Database& database, UserRecords& users);

    // Takes the player's scores from his save. Without a whole one he stands on no board.
    bool Enter(const std::string& user, const std::string& save);

    // The best players, and always the asker.
    std::string WriteGlobalBoard(const std::string& board, const std::string& asker,
                                 const ServerTablesSO& tables);
    static constexpr int mostRows = 1000;
    // The weekly board of the asker's group; empty for who is in none.
    std::string WriteGroupBoard(const std::string& board, const std::string& asker,
                                const ServerTablesSO& tables);

private:
    std::string WriteRowOf(const std::string& user, const std::string& board, const std::string& asker);

    Database& database;
    UserRecords& users;
};

// Everyone who joins a weekly group plays on all of its boards.
constexpr const char* weeklyGroup = "Group";
// The global board that begins anew every Monday, for those who enrol on it.
constexpr const char* worldBossScoreBoard = "TotalWorldBossScore";
