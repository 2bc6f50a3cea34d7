#include <fmt/format.h>

#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_requests.h"

namespace {

using Connection = ClientServerConnection;

constexpr const char* worldBossScore = "TotalWorldBossScore";

bool IsDevelopmentDevice() { return Connection::UserID().starts_with('!'); }

// A board with only the player on it. Development devices see this in place of boards that leave them out.
std::string WriteOwnRow(int value) {
    const PlayerProfileInstance* profile = GetPlayerProfile();
    if (!profile) return {};
    const auto& character = profile->GameplayDataInstance->currentPlayerCharacter;
    return fmt::format("{}~{}~{}~{}|", profile->playerName, Connection::UserID(), value,
                       character ? character->GetModel()->ID : "");
}

void Tell(const std::string& board, const std::string& rows) {
    if (auto* client = Connection::get()) client->OnLeaderboardReceived.Raise(board, rows);
}

Routine GetGlobal(std::string board) {
    const WebAnswer answer = co_await PostToServer("/api/Leaderboard/GlobalLeaderboard",
                                                   LeaderboardPayload{{Connection::UserID()}, board});
    if (!answer.IsSuccess()) co_return;
    const bool isOwnOnly = board == worldBossScore && IsDevelopmentDevice();
    Tell(board, isOwnOnly ? WriteOwnRow(Shared<RankableVariablesSO>().worldBossScore) : answer.text);
}

// A player without a group joins one, and gets the global board for now.
Routine GetGroupal(std::string board, std::string globalBoard) {
    const WebAnswer answer =
        co_await PostToServer("/api/Leaderboard/Group", LeaderboardPayload{{Connection::UserID()}, board});
    if (answer.IsSuccess()) {
        Tell(board, answer.text == "DevUserID" ? WriteOwnRow(0) : answer.text);
        co_return;
    }
    co_await Connection::LeaderboardGroupUserRequest();
    co_await GetGlobal(globalBoard);
}

}  // namespace

Routine Connection::GetPowerGlobalLeaderboard() { return GetGlobal("TotalPowerData"); }
Routine Connection::GetMineGlobalLeaderboard() { return GetGlobal("MineMaxDepth"); }
Routine Connection::GetPopulationGlobalLeaderboard() { return GetGlobal("TotalPopulationObtained"); }
Routine Connection::GetProgressionGlobalLeaderboard() { return GetGlobal("MaxProgressionData"); }
Routine Connection::GetWorldBossRecordDmgLeaderboard() { return GetGlobal("WorldBossRecordDmg"); }
Routine Connection::GetWorldBossScoreLeaderboard() { return GetGlobal(worldBossScore); }
Routine Connection::GetMineGroupalLeaderboard() { return GetGroupal("WeeklyMinedTiles", "MineMaxDepth"); }
Routine Connection::GetPopulationGroupalLeaderboard() {
    return GetGroupal("WeeklyPopulationObtained", "TotalPopulationObtained");
}

Routine Connection::LeaderboardGroupUserRequest() {
    if (IsDevelopmentDevice()) co_return;
    co_await PostToServer("/api/Leaderboard/AddUserToGroup", UserIdData{UserID()});
}

Routine Connection::LeaderboardResetableGlobalUserRequest(std::string document) {
    if (IsDevelopmentDevice()) co_return;
    co_await PostToServer("/api/Leaderboard/AddUserToResetable",
                          ResetableLeaderboardUser{{UserID()}, document});
}
