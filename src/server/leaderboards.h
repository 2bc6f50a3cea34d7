#pragma once

#include <string>

#include "server/server_tables.h"
#include "server/user_records.h"

// A board as the game reads it: a row for every player, closed by "|".
//
//     MR LORD~d41d8cd9~12.5A~soldier|
//
// The game sorts it. What players have reached stands in their saves; nobody sends scores.
std::string WriteGlobalBoard(const std::string& board, const std::string& asker, UserRecords& users,
                             const ServerTablesSO& tables);
// The weekly board of the asker's group; empty for who is in none.
std::string WriteGroupBoard(const std::string& board, const std::string& asker, UserRecords& users,
                            const ServerTablesSO& tables);

// Everyone who joins a weekly group plays on all of its boards.
constexpr const char* weeklyGroup = "Group";
