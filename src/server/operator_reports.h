#pragma once

#include "server/user_records.h"

// Reports about the players, made from their saves, for whoever runs the server.

// One player's tracked values and his place in the campaign, separated by "~".
std::string WritePlayerReport(const std::string& save);

// Comma-separated tables: one with a line for each player, and one with a line for each offer that a player
// has bought. Each line ends with the fingerprint of the player's id, which he can see in the game and send
// to the operators.
constexpr const char* playersHeading = "id,name,difficulty,round,stage,hours,shownId\n";
std::string WritePlayerLine(const UserRecords::Save& save);
constexpr const char* purchasesHeading = "id,offer,times,shownId\n";
std::string WritePurchaseLines(const UserRecords::Save& save);
