#pragma once

#include "server/user_records.h"

// What who runs the server can know about its players, out of their saves.

// One player's tracked values and his place in the campaign, parted by "~".
std::string WritePlayerReport(const std::string& save);

// Tables with commas, a line for each player, and for each offer that one has bought.
std::string WritePlayersTable(const std::vector<UserRecords::Save>& saves);
std::string WritePurchasesTable(const std::vector<UserRecords::Save>& saves);
