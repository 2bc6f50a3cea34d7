#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "new_device.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/direct_server.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "platform/wall_clock.h"
#include "play_on.h"
#include "records/cards/summons.h"
#include "records/liveops/mailbox.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "savecodec/group_list.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/saving/save_storage.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/request_payloads.h"
#include "startup/server/server_error_manager.h"
#include "startup/server/server_url.h"

namespace {

using Connection = ClientServerConnection;
using testing::ElementsAre;
using testing::IsEmpty;

const std::string player = "/api/Users/PlayerData/";

const char* const content = R"({
    "ServerUrlModelSO": {"game_server": {"url": "http://game.local"}, "test_server": {"url": ""}},
    "AdminIDsSO": {"admins": {"adminIDs": ["makers-phone"]}},
    "TextFilePersistencyImplementationSO": {"save_storage": {}},
    "SummonProbabilityConfigurationSO": {"summon_odds": {}, "tag_summon_odds": {}},
    "RaritySO": {"rare": {"tierRarity": 3}, "common": {"tierRarity": 1}, "uncommon": {"tierRarity": 2}},
    "MailboxClaimableModelSO": {
        "daily": {"isPromotionChestReward": true, "promotionChestsQuantity": 1},
        "gift": {"like": "daily", "excludedFromDailyReset": true}}
})";

std::string MakeSave(const std::string& time, const std::string& gold = "1") {
    return "5~|*" + time + "~v7~|*gold~IDL~" + gold + "~0~|*";
}

struct ServerClientTest : NewDeviceTest {
    std::map<std::string, Reply> replies;
    std::vector<std::string> received;  // except requests for the time
    std::int64_t now = 1767571200000;   // 5 January 2026
    PersistencyManager* saves = nullptr;
    OptimizedPersistenceManager* codec = nullptr;
    ServerErrorManager* errors = nullptr;
    Connection* client = nullptr;

    void SetUp() override {
        LoadContent({{"test.json", content}});
        NewDeviceTest::SetUp();
        UseWallClock([this] { return now; });
        ServeDirectly(serverUrl, [this](const Request& request) {
            if (request.path != "/api/Users/Time") received.push_back(request.path + " " + request.body);
            return replies[request.path];
        });
        replies["/api/Users/Time"].text = std::to_string(now);
        Begin("ann");
    }
    void TearDown() override {
        NewDeviceTest::TearDown();
        UseWallClock({});
    }
    void Begin(const std::string& device) {
        UnloadEverything();
        TheDevice().uniqueIdentifier = device;
        Create("managers", nullptr, [&](Object& object) {
            saves = &object.Add<PersistencyManager>();
            codec = &object.Add<OptimizedPersistenceManager>();
            errors = &object.Add<ServerErrorManager>();
            client = &object.Add<Connection>();
        });
        PlayOn(1);
        received.clear();
    }
    std::vector<std::string> Run(Routine routine, double seconds = 1) {
        received.clear();
        client->StartRoutine(std::move(routine));
        PlayOn(seconds);
        return received;
    }
    void StoreOnDevice(const std::string& save) {
        saves->persistenceImplementation->SaveKeyIntoPersistence(save, "GlobalKey", {});
    }
};

TEST_F(ServerClientTest, SendsWhatTheServerExpects) {
    const auto ignore = [](auto&&...) {};
    EXPECT_THAT(Run(Connection::GetBossRushRewardData("3", ignore)),
                ElementsAre(player + R"(Get/BossRushRewardData {"Level":"3","Id":"ann"})"));
    EXPECT_THAT(Run(Connection::GetZombieKingSummonData("12", ignore)),
                ElementsAre(player + R"(Get/ZombieKingSummonData {"Level":"12"})"));
    EXPECT_THAT(
        Run(Connection::GetSpecialOpsZoneRewardData("IM1_Z1", "gems", ignore)),
        ElementsAre(player + R"(Get/SpecialOpsZoneRewardData {"Id":"ann","Zone":"IM1_Z1","Reward":"gems"})"));
    EXPECT_THAT(Run(Connection::ValidateUser("a~\"|*")),
                ElementsAre(player + R"(Validation {"User":{"Id":"ann","PlayerPrefs":"a~\"|*"}})"));
    EXPECT_THAT(
        Run(Connection::GetPowerGlobalLeaderboard()),
        ElementsAre(R"(/api/Leaderboard/GlobalLeaderboard {"Id":"ann","LeaderboardId":"TotalPowerData"})"));
    // Creating a player also posts the player's resets and device.
    const std::vector<std::string> created = Run(Connection::PostUser("5~|*"));
    ASSERT_EQ(created.size(), 3u);
    EXPECT_EQ(created[0], player + R"(Post/User {"Id":"ann","PlayerPrefs":"5~|*"})");
    EXPECT_EQ(created[1], player + R"(Post/Resets {"Id":"ann"})");
    EXPECT_THAT(created[2],
                testing::StartsWith(player + R"(Post/UserDeviceData {"Id":"ann","DeviceModel":")"));
}

TEST_F(ServerClientTest, TellsReturningPlayersFromNewOnes) {
    const std::string save = MakeSave("01/05/2026 10:00:00");
    struct Case {
        std::string name, onDevice;
        Reply reply;
        // What the callbacks get: whether server and device have a save, and whether the answer can be used.
        std::string answers;
        int requests, seed;
        std::string playerPrefs, error;
    };
    const Case cases[] = {
        {"returning", save, {200, save}, "yes yes ", 1, 0, save, ""},
        {"unknown to the server", save, {202, "12345"}, "no yes ", 1, 12345, "", ""},
        {"new", "", {202, "-7~more~|*"}, "no yes ", 1, -7, "", ""},
        {"installed anew", "", {200, save}, "no yes ", 1, 5, "", ""},
        {"strange status", save, {204, ""}, "yes no yes no yes no ", 3, 0, "", ""},
        {"server error", save, {500, ""}, "", 3, 0, "", ""},
        {"error page", save, {200, "<html>*</html>"}, "", 3, 0, "", ""},
        {"error page on a new device", "", {200, "<html>*</html>"}, "", 3, 0, "", ""},
        {"unreadable seed", save, {202, "abc"}, "no yes ", 1, 0, "", "500"},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.name);
        Begin("ann");
        preferences::DeleteAll();  // every case is a player of its own
        saves->persistenceImplementation->DeleteAll();
        if (!expected.onDevice.empty()) StoreOnDevice(expected.onDevice);
        replies[player + "Get/PersistentData"] = expected.reply;
        std::string answers;
        const auto tell = [&](bool answer) { answers += answer ? "yes " : "no "; };
        EXPECT_EQ(Run(Connection::GetUser(tell, tell)).size(), static_cast<std::size_t>(expected.requests));
        EXPECT_EQ(answers, expected.answers);
        EXPECT_EQ(codec->newPlayerSeed, expected.seed);
        EXPECT_EQ(client->playerPrefs, expected.playerPrefs);
        EXPECT_EQ(errors->errorCodeString, expected.error);
    }
    // The server's save, which a new installation replaces, is kept on the device.
    EXPECT_TRUE(std::filesystem::exists(TheApplication().dataFolder + "/save.txt.replaced"));
}

TEST_F(ServerClientTest, AnUploadThatNeverArrivedIsMadeUpFor) {
    const std::string older = MakeSave("01/05/2026 10:00:00"), later = MakeSave("01/05/2026 11:00:00");
    StoreOnDevice(later);
    TellServer({"down"});
    Run(Connection::ValidateUser(later));
    EXPECT_EQ(codec->oldData, "");  // so that the next save uploads again
    TellServer({"up"});

    Begin("ann");
    replies[player + "Get/PersistentData"].text = older;
    const auto ignore = [](bool) {};
    // Neither the login page of a network nor a server without a disk keeps the save, so the next start
    // uploads it again.
    for (const char* answer : {" <html>", "", saveStored}) {
        replies[player + "Validation"].text = answer;
        EXPECT_EQ(Run(Connection::GetUser(ignore, ignore)).size(), 2u);
        EXPECT_EQ(client->playerPrefs, later);
        EXPECT_EQ(codec->oldData, *answer == ' ' ? "" : later);
    }

    // The server has stored the save, so any other save that it returns is a late upload, a backup, or from
    // another device.
    const std::string sameMoment = MakeSave("01/05/2026 11:00:00", "2"),
                      latest = MakeSave("01/06/2026 09:00:00");
    for (const auto& [onServer, isPlayedOn] :
         {std::pair(older, false), std::pair(sameMoment, true), std::pair(latest, true)}) {
        replies[player + "Get/PersistentData"].text = onServer;
        EXPECT_EQ(Run(Connection::GetUser(ignore, ignore)).size(), isPlayedOn ? 1u : 2u);
        EXPECT_EQ(client->playerPrefs, isPlayedOn ? onServer : later);
    }

    // Another server has never stored this save.
    Connection::serverUrlGetter->Url() = std::string(serverUrl) + "/other";
    replies["/other" + player + "Get/PersistentData"].text = sameMoment;
    EXPECT_EQ(Run(Connection::GetUser(ignore, ignore)).size(), 2u);
    EXPECT_EQ(client->playerPrefs, later);
}

TEST_F(ServerClientTest, TheClockTicksAndIsCorrected) {
    const DateTime start = DateTime::FromUnixMilliseconds(now);
    int updates = 0;
    client->TimeUpdated.Add(*client, [&] { ++updates; });
    EXPECT_NEAR(Connection::NetworkTime() - start, 1, 1);
    PlayOn(60);
    EXPECT_NEAR(Connection::NetworkTime() - start, 60, 3);
    EXPECT_EQ(updates, 0);
    replies["/api/Users/Time"].text = std::to_string(now + 3600000);
    PlayOn(70);
    EXPECT_EQ(updates, 1);
    EXPECT_NEAR(Connection::NetworkTime() - start, 3600, 20);

    // Without the server, the game uses the device's clock, and asks the server again every ten seconds.
    TellServer({"down"});
    PlayOn(125);
    EXPECT_NEAR(Connection::NetworkTime() - start, 0, 11);
    EXPECT_EQ(errors->errorCodeString, "0");
    TellServer({"up"});
    PlayOn(12);
    EXPECT_GE(Connection::NetworkTime() - start, 3600);

    for (const char* text : {"<html>", "176757120000"}) {
        replies["/api/Users/Time"].text = text;
        Begin("ann");
        EXPECT_EQ(Connection::NetworkTime(), start) << text;
    }
    PlayOn(60);
    EXPECT_NEAR(Connection::NetworkTime() - start, 60, 3) << "the clock must go on";

    // A device without a battery for its clock, and the server inside the game.
    now = 946684800000;  // 1 January 2000
    replies["/api/Users/Time"].text = std::to_string(now);
    Begin("ann");
    PlayOn(60);
    EXPECT_NEAR(Connection::NetworkTime() - DateTime::FromUnixMilliseconds(now), 60, 3);
}

TEST_F(ServerClientTest, ResetsAreDueOnlyWhenTheServerSaysSo) {
    saves->yearlyReset = true;
    replies[player + "Get/DailyReset"].text = "true";
    replies[player + "Get/WeeklyReset"].text = "True";
    replies[player + "Get/MonthlyReset"] = {503, "true"};
    replies[player + "Get/YearlyReset"].text = "";
    EXPECT_EQ(Run(Connection::GetEveryResetData()).size(), 4u);
    EXPECT_TRUE(saves->dailyReset);
    EXPECT_FALSE(saves->weeklyReset || saves->monthlyReset || saves->yearlyReset);
    EXPECT_EQ(errors->errorCodeString, "503");
}

TEST_F(ServerClientTest, FeaturesGetOnlyReadableAnswers) {
    std::string heard;
    const auto hear = [&](int number) { heard += std::to_string(number) + " "; };
    replies[player + "Get/BoostedRole"].text = "2";
    replies[player + "Get/ActiveTemporalGameEvents"].text = "two";
    replies[player + "Get/BossRushRewardData"] = {500, "7"};
    Run(Connection::GetBoostedRole(hear));
    Run(Connection::GetActiveTemporalGameEvents(hear));
    EXPECT_EQ(errors->errorCodeString, "");
    Run(Connection::GetBossRushRewardData("1", hear));
    EXPECT_EQ(errors->errorCodeString, "500");
    for (const char* gems : {"2147483647", "-1", "328"}) {
        replies[player + "Get/BossRushRewardData"] = {200, gems};
        Run(Connection::GetBossRushRewardData("1", hear));
    }
    for (const char* text : {"2.5~3~|*", "5~2147483647~|*", "<html>", "", "*", "Log in | Help *"}) {
        replies[player + "Get/GoldRushRewardData"].text = text;
        Run(Connection::GetGoldRushRewardData("1", [&](IdleNumber gold) { heard += gold.ToString() + " "; }));
    }
    for (const char* text : {"70~20~8~2~|*3~|*", "70~20~8~2~|*", "70~20~8~2~|", "Log in | Help *"}) {
        replies[player + "Get/ZombieKingSummonData"].text = text;
        Run(Connection::GetZombieKingSummonData("1", [&](const ZombieKingSummonData& odds) {
            for (const float percentage :
                 {odds.CommonPercentage, odds.UncommonPercentage, odds.RarePercentage, odds.EpicPercentage})
                hear(static_cast<int>(percentage));
            hear(odds.CardsToSummonPerLevel);
        }));
    }
    EXPECT_EQ(heard, "2 1000000000 328 2.5C 70 20 8 2 3 ");

    std::vector<std::string> rewards;
    for (const char* text : {"1~10|2~20|*rest", "|1~10|", "1~10|1~20|*", "<html>", "", "*"}) {
        replies["/api/Users/WorldBoss/Get/RewardPerTryData"].text = text;
        Run(Connection::GetWorldBossRewardsData([&](const Connection::WorldBossRewards& answer) {
            rewards.push_back("");
            for (const auto& [resource, amount] : answer) rewards.back() += resource + "=" + amount + " ";
        }));
    }
    EXPECT_THAT(rewards, ElementsAre("1=10 2=20 ", "1=10 ", ""));
}

// Some networks cut answers without an error. What is left must not be taken for a smaller reward.
TEST_F(ServerClientTest, ACutAnswerIsNoSmallerReward) {
    std::string heard;
    const auto hearGold = [&](IdleNumber gold) { heard = gold.ToString(); };
    const auto hearCards = [&](const ZombieKingSummonData& cards) {
        heard = std::to_string(cards.CardsToSummonPerLevel);
    };
    const auto hearPrize = [&](const Connection::WorldBossRewards& rewards) {
        heard = rewards.empty() ? "none" : rewards.front().second;
    };
    struct Case {
        std::string path, answer;
        std::function<Routine()> ask;
    };
    const Case cases[] = {
        {player + "Get/GoldRushRewardData", "2.5~13~|*",
         [&] { return Connection::GetGoldRushRewardData("1", hearGold); }},
        {player + "Get/ZombieKingSummonData", "70~20~8~2~|*35~|*",
         [&] { return Connection::GetZombieKingSummonData("1", hearCards); }},
        {"/api/Users/WorldBoss/Get/RewardPerTryData", "gold~16~|*",
         [&] { return Connection::GetWorldBossRewardsData(hearPrize); }},
    };
    for (const auto& [path, answer, ask] : cases) {
        std::set<std::string> rewards;
        for (std::size_t length = 1; length <= answer.size(); ++length) {
            replies[path].text = answer.substr(0, length);
            heard.clear();
            Run(ask());
            if (!heard.empty()) rewards.insert(heard);
        }
        EXPECT_EQ(rewards.size(), 1u) << path;
    }
}

TEST_F(ServerClientTest, SummonOddsAreReplacedOnlyByOdds) {
    const auto& levels = FindAsset<SummonProbabilityConfigurationSO>("summon_odds")->LevelConfigurations;
    replies[player + "Get/SummonData"].text = "1~80~20~0~|5~60~30~10~|*";
    Run(Connection::GetSummonData());
    ASSERT_EQ(levels.size(), 2u);
    EXPECT_EQ(levels[1].level, 5);
    EXPECT_EQ(levels[1].rarityPercentageConfigurations[2].targetRarity->ID, "rare");
    EXPECT_EQ(levels[1].rarityPercentageConfigurations[2].targetRarityPercentage, 10);

    replies[player + "Get/SummonData"].text = "none today";
    EXPECT_EQ(Run(Connection::GetSummonData()).size(), 1u);
    replies[player + "Get/SummonData"].text = "";
    EXPECT_EQ(Run(Connection::GetSummonData()).size(), 3u);
    EXPECT_EQ(levels.size(), 2u);
}

TEST_F(ServerClientTest, TheServerOpensMailsAgain) {
    const auto& mails = Shared<MailboxClaimableInstanceListSO>().GetItems();
    mails[0]->isClaimed = true;
    replies[player + "Get/MailboxRewards"].text = "gift~unknown~daily";
    client->GetMailboxRewards();
    EXPECT_TRUE(mails[1]->isClaimed);  // until the server answers
    PlayOn(1);
    EXPECT_FALSE(mails[1]->isClaimed);
    EXPECT_TRUE(mails[0]->isClaimed);
    EXPECT_EQ(preferences::GetText("gift"), "False");
    EXPECT_FALSE(mails[1]->isListedByServer);  // the list was cut: reporting a claim could close "daily"

    replies[player + "Get/MailboxRewards"].text = "gift~newer~";
    Run(Connection::GetMailboxRewardsSequence());
    EXPECT_FALSE(mails[1]->isListedByServer);  // the player gets "newer" only with the next version

    // After a power loss, or with its backup restored, the server may list a claimed mail again.
    mails[1]->SetClaimedPrefs();
    Run(Connection::UpdateMailboxRewardsSequence());
    for (const char* listed : {"gift~", "", "gift~"}) {
        replies[player + "Get/MailboxRewards"].text = listed;
        Run(Connection::GetMailboxRewardsSequence());
        EXPECT_TRUE(mails[1]->isClaimed);
    }
}

TEST_F(ServerClientTest, DevelopmentDevicesAreOnlyOnABoardOfTheirOwn) {
    std::vector<std::string> boards;
    const auto listen = [&] {
        client->OnLeaderboardReceived.Add(*client, [&](const std::string& board, const std::string& rows) {
            boards.push_back(board + ": " + rows);
        });
    };
    listen();
    replies["/api/Leaderboard/GlobalLeaderboard"].text = "Bo~b~3~soldier|";
    replies["/api/Leaderboard/Group"] = {404, ""};
    EXPECT_THAT(Run(Connection::GetMineGroupalLeaderboard()),
                ElementsAre(testing::HasSubstr("Group "), testing::HasSubstr("AddUserToGroup"),
                            testing::HasSubstr("MineMaxDepth")));
    EXPECT_THAT(boards, ElementsAre("MineMaxDepth: Bo~b~3~soldier|"));

    Begin("makers-phone");
    listen();
    boards.clear();
    EXPECT_EQ(Connection::UserID(), "!makers-phone");
    EXPECT_THAT(Run(Connection::LeaderboardGroupUserRequest()), IsEmpty());
    Run(Connection::GetWorldBossScoreLeaderboard());
    EXPECT_THAT(boards, ElementsAre(testing::Not(testing::HasSubstr("Bo~b"))));
}

TEST_F(ServerClientTest, AfterTheDeletionOfAnAccountTheGameStartsOver) {
    RegisterScene("Loading", [] {});
    preferences::SetText("GDPRConsent", "True");
    codec->firstTimeDataLoaded = saves->allowSave = true;
    saves->persistenceImplementation->KeepBackup("5~|*", "of-server");
    TellServer({"down"});
    Run(Connection::DeleteUser(Connection::AfterDeletion::Restart));
    EXPECT_TRUE(saves->allowSave);
    EXPECT_TRUE(preferences::Has("GDPRConsent"));
    EXPECT_TRUE(errors->IsShowing());

    TellServer({"up"});
    client->StartRoutine(Connection::DeleteUser(Connection::AfterDeletion::Restart));
    PlayOn(1);
    EXPECT_FALSE(preferences::Has("GDPRConsent"));
    EXPECT_FALSE(std::filesystem::exists(folder + "/save.txt.of-server"));
    EXPECT_TRUE(IsSceneLoaded("Loading"));
}

TEST_F(ServerClientTest, TheErrorPanelAppearsAfterThreeTimeOutsInARow) {
    saves->allowSave = true;
    const auto state = [&] {
        return errors->errorTitle + (errors->IsShowing() ? " shown" : " hidden") +
               (MaySpend() ? "" : ", and nothing begins");
    };
    for (int i = 0; i < 2; ++i) errors->SetError("408");
    EXPECT_EQ(state(), "CONNECTION TIMEOUT hidden");
    errors->SetError("200");
    for (int i = 0; i < 2; ++i) errors->SetError("408");
    EXPECT_EQ(state(), "CONNECTION TIMEOUT hidden");
    errors->SetError("408");
    EXPECT_EQ(state(), "UNREACHABLE SERVER shown, and nothing begins");
    EXPECT_EQ(errors->buttonText, "Retry");
    errors->SetError("200");
    EXPECT_TRUE(errors->IsShowing());

    errors->ShowGUI(false);
    TheApplication().quits = false;
    errors->SetError("503");
    errors->ShowGUI(false);  // as the game does while it loads
    errors->SetError("500");
    EXPECT_EQ(state(), "MAINTENANCE shown, and nothing begins");
    PlayOn(5);
    EXPECT_FALSE(TheApplication().quits);
    PlayOn(2);
    EXPECT_TRUE(TheApplication().quits);
    TheApplication().quits = false;
}

}  // namespace
