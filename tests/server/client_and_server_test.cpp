#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/objects/scenes.h"
#include "new_device.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/preferences.h"
#include "play_on.h"
#include "records/cards/summons.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"
#include "server/game_server.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_error_manager.h"

namespace {

using Connection = ClientServerConnection;

// The game's client against the real server: each request is answered, and each side reads the other's texts.
struct ClientAndServerTest : NewDeviceTest {
    std::unique_ptr<GameServer> server;
    std::vector<std::string> refused;
    PersistencyManager* saves = nullptr;
    OptimizedPersistenceManager* codec = nullptr;
    ServerErrorManager* errors = nullptr;
    Connection* client = nullptr;

    void SetUp() override {
        NewDeviceTest::SetUp();
        TheDevice().uniqueIdentifier = "ann";

        LoadContent("content");
        server = std::make_unique<GameServer>(folder);
        ServeDirectly(serverUrl, [this](const Request& request) {
            const Reply reply = server->HandleRequest(request);
            if (reply.status >= 400) refused.push_back(request.path);
            return reply;
        });
        Create("managers", nullptr, [this](Object& object) {
            saves = &object.Add<PersistencyManager>();
            codec = &object.Add<OptimizedPersistenceManager>();
            errors = &object.Add<ServerErrorManager>();
            client = &object.Add<Connection>();
        });
    }

    void Run(Routine routine) {
        client->StartRoutine(std::move(routine));
        PlayOn(1);
    }
};

TEST_F(ClientAndServerTest, UnderstandEachOther) {
    std::string heard;
    const auto hearFlag = [&](bool flag) { heard += flag ? "yes " : "no "; };
    const auto hear = [&](auto&&...) { heard += "+"; };
    const auto takeHeard = [&] { return std::exchange(heard, {}); };

    Run(Connection::GetUser(hearFlag, hearFlag));
    EXPECT_EQ(takeHeard(), "no yes ");
    EXPECT_NE(codec->newPlayerSeed, 0);
    const std::string save = SaveTextWriter().Add(codec->newPlayerSeed).EndElement().EndGroup().Take();
    Run(Connection::PostUser(save));
    saves->persistenceImplementation->SaveKeyIntoPersistence(save, "GlobalKey", {});
    Run(Connection::GetUser(hearFlag, hearFlag));
    EXPECT_EQ(takeHeard(), "yes yes ");
    EXPECT_EQ(client->playerPrefs, save);
    Run(Connection::ValidateUser(save + "*"));

    Run(Connection::GetEveryResetData());
    EXPECT_FALSE(saves->dailyReset || saves->weeklyReset || saves->monthlyReset || saves->yearlyReset);
    Run(Connection::SetDailyReset());
    Run(Connection::SetWeeklyReset());
    Run(Connection::SetMonthlyReset());
    Run(Connection::SetYearlyReset());

    Run(Connection::GetBoostedRole(hear));
    Run(Connection::GetActiveTemporalGameEvents(hear));
    Run(Connection::GetBossRushRewardData("1", hear));
    Run(Connection::GetGoldRushRewardData("1", hear));
    Run(Connection::GetZombieKingSummonData("0", hear));
    Run(Connection::GetSpecialOpsLevelRewardData("IM1_Z1_L1", hear));
    Run(Connection::GetSpecialOpsZoneRewardData("IM1_Z1", "summon", hear));
    Run(Connection::GetDailyLoginData("firstDailyLoginRewards", hear));
    EXPECT_EQ(takeHeard(), "++++++++");
    Run(Connection::GetWorldBossRewardsData([&](const Connection::WorldBossRewards& rewards) {
        EXPECT_EQ(rewards, (Connection::WorldBossRewards{{"gold", "6"}}));
    }));
    Run(Connection::GetSummonData());
    Run(Connection::GetTagsSummonData());
    for (const char* table : {"summon_odds", "tag_summon_odds"}) {
        EXPECT_EQ(FindAsset<SummonProbabilityConfigurationSO>(table)->LevelConfigurations.size(), 20u);
    }
    Run(Connection::GetMailboxRewardsSequence());
    Run(Connection::UpdateMailboxRewardsSequence());
    Run(Connection::SetDefaultUsername());
    Run(Connection::DebugBossRushRewardData({}));
    Run(Connection::DebugGoldRushRewardData({}));

    std::vector<std::string> boards;
    client->OnLeaderboardReceived.Add(
        *client, [&](const std::string& board, const std::string&) { boards.push_back(board); });
    Run(Connection::LeaderboardGroupUserRequest());
    Run(Connection::LeaderboardResetableGlobalUserRequest("TotalWorldBossScore"));
    Run(Connection::GetPowerGlobalLeaderboard());
    Run(Connection::GetMineGlobalLeaderboard());
    Run(Connection::GetPopulationGlobalLeaderboard());
    Run(Connection::GetProgressionGlobalLeaderboard());
    Run(Connection::GetWorldBossRecordDmgLeaderboard());
    Run(Connection::GetWorldBossScoreLeaderboard());
    Run(Connection::GetMineGroupalLeaderboard());
    Run(Connection::GetPopulationGroupalLeaderboard());
    EXPECT_EQ(boards.size(), 8u);
    Run(Connection::DeleteUser(Connection::AfterDeletion::GoOn));

    EXPECT_THAT(refused, testing::IsEmpty());
    EXPECT_EQ(errors->errorCodeString, "200");
}

}  // namespace
