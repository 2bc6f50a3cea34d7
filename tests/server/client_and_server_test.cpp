#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <random>
#include <regex>

#include "engine/clock.h"
#include "engine/objects/scenes.h"
#include "new_device.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/files.h"
#include "platform/preferences.h"
#include "platform/wall_clock.h"
#include "play_on.h"
#include "records/cards/summons.h"
#include "records/player/player.h"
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
    std::map<std::string, bool> asked;  // request paths, and whether the server stored anything for them
    PersistencyManager* saves = nullptr;
    OptimizedPersistenceManager* codec = nullptr;
    ServerErrorManager* errors = nullptr;
    Connection* client = nullptr;

    void SetUp() override {
        NewDeviceTest::SetUp();
        TheDevice().uniqueIdentifier = "ann";

        LoadContent("content");
        server = std::make_unique<GameServer>(folder);
        ServeDirectly(serverUrl, [this, data = std::make_shared<Database>(folder + "/server.db")](
                                     const Request& request) {
            const auto countChanges = [&] { return data->Run("PRAGMA data_version")->front()[0]; };
            const std::string before = countChanges();
            const Reply reply = server->HandleRequest(request);
            if (reply.status >= 400) refused.push_back(request.path);
            asked[request.path] |= countChanges() != before;
            return reply;
        });
        Begin();
    }
    void Begin() {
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
    const std::string hours = std::to_string(AllAssets<ServerTablesSO>().front()->worldBossReward.amount);
    Run(Connection::GetWorldBossRewardsData([&](const Connection::WorldBossRewards& rewards) {
        EXPECT_EQ(rewards, (Connection::WorldBossRewards{{"gold", hours}}));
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

    // The proxy in the guide limits the requests that store something, except deletions, which make room.
    std::smatch found;
    const std::string guide = ReadFile("docs/server.md").text;
    ASSERT_TRUE(std::regex_search(guide, found, std::regex("~(\\S+) \\$binary_remote_addr;")));
    const std::regex limitedByProxy(found[1].str());
    for (const auto& [path, stores] : asked)
        EXPECT_EQ(std::regex_search(path, limitedByProxy), stores && !path.ends_with("/DeleteUser")) << path;

    // A running game goes on even if the proxy refuses its requests or the server restarts.
    for (const char* line : {"limit_req_status (\\d+);", "limit_conn_status (\\d+);",
                             "error_page 502 504 =(\\d+) @away;", "@away \\{ return (\\d+); \\}"}) {
        ASSERT_TRUE(std::regex_search(guide, found, std::regex(line))) << line;
        ServeDirectly(serverUrl,
                      [status = std::stoi(found[1])](const Request&) { return Reply{status, ""}; });
        Run(Connection::PostUser(save));
        Run(Connection::ValidateUser(save));
        Run(Connection::PostResets());
        Run(Connection::SetDailyReset());
        Run(client->GetNetworkTime(hear));
        EXPECT_FALSE(errors->IsShowing()) << line;
    }
}

// Uploads arrive late, twice or never, and their answers get lost.
struct BadConnectionTest : ClientAndServerTest {
    std::mt19937 random{38};
    std::multimap<double, Request> late;

    int Draw(int count) { return static_cast<int>(random() % count); }
    void SetUp() override {
        ClientAndServerTest::SetUp();
        TrustTheDisk();
        UseWallClock([] { return 1767571200000 + std::llround(Now().realTime * 1000); });
        ServeDirectly(serverUrl, [this](const Request& request) {
            while (!late.empty() && late.begin()->first <= Now().realTime)
                server->HandleRequest(late.extract(late.begin()).mapped());
            const int luck = request.path.ends_with("/Validation") ? Draw(6) : 5;
            if (luck < 3) late.emplace(Now().realTime + Draw(30), request);
            if (luck == 0 || luck == 3) return Reply{0, ""};
            if (luck == 1) return Reply{502, ""};
            return server->HandleRequest(request);
        });
    }
    void TearDown() override {
        ClientAndServerTest::TearDown();
        UseWallClock({});
    }

    int confirmed = 0;
    Routine SaveAndConfirm(int progress) {
        co_await ForceSaveAndWait();
        confirmed = std::max(confirmed, progress);
    }
};

TEST_F(BadConnectionTest, TwoDevicesKeepWhatWasConfirmedWhateverKillsThem) {
    int progress = 0;
    for (int kill = 0; kill < 50; ++kill) {
        UnloadEverything();
        FinishWriting();
        if (kill == 1) std::filesystem::copy(folder + "/first", folder + "/second");
        const std::string device = folder + (kill > 0 && Draw(2) == 0 ? "/second" : "/first");
        TheApplication().dataFolder = device;
        preferences::Open(device + "/preferences.json");
        Begin();
        saves->LoadAll();
        PlayOn(5, 0.05f);
        if (kill > 0) ASSERT_GE(std::stoi(GetPlayerProfile()->GetName()), confirmed) << "kill " << kill;
        saves->allowSave = true;
        for (int steps = 1 + Draw(8); steps > 0; --steps) {
            GetPlayerProfile()->SetName(std::to_string(++progress));
            saves->StartRoutine(SaveAndConfirm(progress));
            PlayOn(0.1 * Draw(80), 0.05f);
        }
        saves->allowSave = false;
    }
    EXPECT_GT(confirmed, 100);
}

}  // namespace
