#include "liveops/leaderboards/leaderboards_updater_manager.h"

#include <algorithm>

#include "engine/objects/create_manager.h"
#include "liveops/leaderboards/leaderboards.h"
#include "records/liveops/calendars.h"
#include "records/shared.h"
#include "startup/server/client_server_connection.h"

namespace {

using Connection = ClientServerConnection;

// Waits by the server's clock, so that time in the background counts as well.
Routine Rest(int seconds) {
    DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    for (DateTime due = now + seconds; now < due; now = TarselDateTimeParser::DateTimeUtcNow()) {
        due = std::min(due, now + seconds);  // the clock may have been set back
        co_await Seconds(1);
    }
}

}  // namespace

Event<>& LeaderboardsUpdaterManager::OnBoardChanged() {
    static Event<> event;
    return event;
}

// Waits for the resets: only then does the server know a new player, and last week's numbers are gone.
void LeaderboardsUpdaterManager::Wake() {
    OnResetActionEnded().Add(*this, &LeaderboardsUpdaterManager::InitiateLeaderboards);
}

void LeaderboardsUpdaterManager::InitiateLeaderboards() {
    Connection* client = Connection::get();
    if (!client) return;
    client->OnLeaderboardReceived.Add(*this, [](const std::string& id, const std::string& rows) {
        Shared<LeaderboardsSO>().SetLeaderboard(id, rows);
        OnBoardChanged().Raise();
    });
    StartRoutine(Connection::LeaderboardResetableGlobalUserRequest("TotalWorldBossScore"));
    StartRoutine(UpdateGlobalAndResetableLeaderboardsSequence());
    StartRoutine(UpdateWeeklyLeaderboardsSequence());
}

Routine LeaderboardsUpdaterManager::UpdateGlobalAndResetableLeaderboardsSequence() {
    for (;;) {
        co_await Connection::GetPowerGlobalLeaderboard();
        co_await Connection::GetMineGlobalLeaderboard();
        co_await Connection::GetPopulationGlobalLeaderboard();
        co_await Connection::GetProgressionGlobalLeaderboard();
        co_await Connection::GetWorldBossRecordDmgLeaderboard();
        co_await Connection::GetWorldBossScoreLeaderboard();
        co_await Rest(Shared<LeaderboardsSO>().refreshGlobalLeaderboardsInterval);
    }
}

Routine LeaderboardsUpdaterManager::UpdateWeeklyLeaderboardsSequence() {
    co_await Connection::LeaderboardGroupUserRequest();  // without a group, there are no weekly boards
    for (;;) {
        co_await Connection::GetMineGroupalLeaderboard();
        co_await Connection::GetPopulationGroupalLeaderboard();
        co_await Rest(Shared<LeaderboardsSO>().refreshWeeklyLeaderboardsInterval);
    }
}

void BuildLeaderboards() { CreateManager<LeaderboardsUpdaterManager>("Leaderboards updater"); }
