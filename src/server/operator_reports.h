#pragma once

#include "server/user_records.h"

// What who runs the server can know about its players, out of their saves.

// One player's tracked values and his place in the campaign, parted by "~".
std::string WritePlayerReport(const std::string& save);

// Tables with commas: a line for each player, and one for each offer that he has bought. Each ends with what
// he can tell of himself, the fingerprint of his id.
constexpr const char* playersHeading = "id,name,difficulty,round,stage,hours,shownId\n";
std::string WritePlayerLine(const UserRecords::Save& save);
constexpr const char* purchasesHeading = "id,offer,times,shownId\n";
std::string WritePurchaseLines(const UserRecords::Save& save);
