#pragma once

#include <string>
#include <vector>

#include "platform/direct_server.h"
#include "server/server_tables.h"

// Rewards and odds from the server's tables, as texts that the game reads. Levels are passed as the game sent
// them, and count from 1.

Reply TellSummonOdds(const std::vector<ServerTablesSO::SummonOdds>& odds);

Reply TellBossRushReward(const ServerTablesSO& tables, const std::string& level);
Reply TellGoldRushReward(const ServerTablesSO& tables, const std::string& level);
Reply TellZombieKingReward(const ServerTablesSO& tables, const std::string& barsEmptied);

Reply TellSpecialOpsLevelReward(const ServerTablesSO& tables);
Reply TellSpecialOpsZoneReward(const ServerTablesSO& tables, const std::string& reward);
Reply TellWorldBossReward(const ServerTablesSO& tables);
Reply TellLoginCalendar(const ServerTablesSO& tables, const std::string& calendar);

// For operators, who can compare the whole tables with those of the game.
Reply TellAllBossRushRewards(const ServerTablesSO& tables);
Reply TellAllGoldRushRewards(const ServerTablesSO& tables);
