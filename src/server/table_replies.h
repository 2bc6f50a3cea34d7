#pragma once

#include <string>
#include <vector>

#include "platform/direct_server.h"
#include "server/server_tables.h"

// What the server's tables pay and draw, in the texts that the game reads. A level comes as the game sent it,
// and counts from 1.

Reply TellSummonOdds(const std::vector<ServerTablesSO::SummonOdds>& odds);

Reply TellBossRushReward(const ServerTablesSO& tables, const std::string& level);
Reply TellGoldRushReward(const ServerTablesSO& tables, const std::string& level);
Reply TellZombieKingReward(const ServerTablesSO& tables, const std::string& barsEmptied);

Reply TellSpecialOpsLevelReward(const ServerTablesSO& tables);
Reply TellSpecialOpsZoneReward(const ServerTablesSO& tables, const std::string& reward);
Reply TellWorldBossReward(const ServerTablesSO& tables);
Reply TellLoginCalendar(const ServerTablesSO& tables, const std::string& calendar);

// For operators, who compare the whole tables with the game's.
Reply TellAllBossRushRewards(const ServerTablesSO& tables);
Reply TellAllGoldRushRewards(const ServerTablesSO& tables);
