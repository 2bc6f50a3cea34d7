#include "server/game_server.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/content/content.h"
#include "platform/log.h"
#include "platform/wall_clock.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "savecodec/kept_saves.h"
#include "server/built_in_server.h"

namespace {

using testing::HasSubstr;
using testing::Not;

constexpr std::int64_t day = 86400000;
constexpr std::int64_t monday = 1767571200000;  // 5 January 2026

std::string MakeSave(const std::string& name, const std::string& gold = "1",
                     const std::string& power = "12.5A") {
    SaveTextWriter writer;
    for (int i = 0; i < saveGroupCount; ++i) {
        switch (static_cast<SaveGroup>(i)) {
            case SaveGroup::Seed:
                writer.Add(5).EndElement();
                break;
            case SaveGroup::Resources:
                writer.Add("gold").Add("IDL").Add(gold).Add(0).EndElement();
                writer.Add("population").Add("INT").Add(321).Add(0).EndElement();
                break;
            case SaveGroup::Difficulty:
                writer.Add("normal").Add(2).Add(3).Add("T").EndElement();
                break;
            case SaveGroup::MaxDifficulty:
                writer.Add("normal").Add(4).Add(7).EndElement();
                break;
            case SaveGroup::ShopData:
                writer.Add("gems_pack").Add(1).Add("F").Add(3).EndElement();
                break;
            case SaveGroup::DailyResetTime:
                writer.Add("RESET").Add("01/05/2026 23:59:59").EndElement();
                break;
            case SaveGroup::MineDepth:
                writer.Add(40).Add(7).EndElement();
                break;
            case SaveGroup::PlayerName:
                writer.Add("NAME").Add(name).Add("soldier").EndElement();
                break;
            case SaveGroup::RankableVariables:
                writer.Add("Rank").Add(17).Add(9).Add(power).Add("3B").Add(6).EndElement();
                break;
            case SaveGroup::TrackeablePlayerVariables:
                writer.Add("TRACK").Add("1.5").Add(2).Add("0$").Add("False").Add(4).Add(3).Add(1).Add(1).Add(
                    1);
                writer.EndElement();
                break;
            default:
                break;
        }
        writer.EndGroup();
    }
    return writer.Take();
}

std::string Body(const std::string& user, const std::string& save) {
    return R"({"Id":")" + user + R"(","PlayerPrefs":")" + save + "\"}";
}

struct GameServerTest : testing::Test {
    const std::string folder = testing::TempDir() + "game_server_test";
    std::int64_t now = monday;
    std::unique_ptr<GameServer> server;

    static void SetUpTestSuite() { LoadContent("content"); }
    void SetUp() override {
        UseWallClock([this] { return now; });
        std::filesystem::remove_all(folder);
        Restart();
    }
    void TearDown() override { UseWallClock({}); }
    void Restart() {
        server.reset();
        server = std::make_unique<GameServer>(folder);
    }

    Reply Ask(const std::string& path, const std::string& body = "") {
        return server->HandleRequest({"/api/" + path, body});
    }
    Reply AskAs(const std::string& user, const std::string& path) {
        return Ask(path, R"({"Id":")" + user + "\"}");
    }
    int Store(const std::string& user, const std::string& save) {
        return Ask("Users/PlayerData/Post/User", Body(user, save)).status;
    }
    std::string ReadBoard(const std::string& board, const std::string& user,
                          const std::string& path = "GlobalLeaderboard") {
        return Ask("Leaderboard/" + path, R"({"Id":")" + user + R"(","LeaderboardId":")" + board + "\"}")
            .text;
    }
    std::string Load(const std::string& user) {
        return AskAs(user, "Users/PlayerData/Get/PersistentData").text;
    }
};

TEST_F(GameServerTest, AnswersInTheFormsThatTheGameReads) {
    // The amounts that the cases below expect, whatever the content says.
    ServerTablesSO& tables = *AllAssets<ServerTablesSO>().front();
    tables.bossRushGems = {300, 307, 314, 321, 328, 993};
    tables.goldRushGold = {Big(35910)};
    tables.zombieKing = {};
    tables.specialOps = {2, 150, 60, 40, 35, 300, 1000};
    tables.worldBossReward = {"gold", 0, 6};
    const std::string player = "Users/PlayerData/";
    struct Case {
        std::string path, body;
        int status;
        std::string text;
    };
    const Case cases[] = {
        {"Users/Time", "", 200, "1767571200000"},
        {player + "Get/BoostedRole", "", 200, "3"},
        {player + "Get/ActiveTemporalGameEvents", "", 200, "1"},
        {player + "Get/BossRushRewardData", R"({"Level":"5","Id":"ann"})", 200, "328"},
        {player + "Get/BossRushRewardData", R"({"Level":"9999","Id":"ann"})", 200, "993"},
        {player + "Get/BossRushRewardData", R"({"Level":"x"})", 400, "no level"},
        {player + "Get/GoldRushRewardData", R"({"Level":"1","Id":"ann"})", 200, "35.91~1~|*"},
        {player + "Get/ZombieKingSummonData", R"({"Level":"0"})", 200, "66~25~8~1~|*8~|*"},
        {player + "Get/ZombieKingSummonData", R"({"Level":"60"})", 200, "40~29~23~8~|*68~|*"},
        {player + "Get/SpecialOpsLevelRewardData", R"({"Level":"IM1_Z1_L1"})", 200, "2|150|60|40"},
        {player + "Get/SpecialOpsZoneRewardData", R"({"Id":"ann","Zone":"IM1_Z1","Reward":"gems"})", 200,
         "1000"},
        {"Users/WorldBoss/Get/RewardPerTryData", "", 200, "gold~6~|*"},
        {player + "Get/DailyLoginData", R"({"DailyLoginId":"other"})", 404, "no such calendar"},
        {player + "Get/MailboxRewards", R"({"Id":"ann"})", 200, "MSWelcome~"},
        // The next four requests also work for players that the server does not know.
        {player + "DeleteUser", R"({"Id":"nobody"})", 200, ""},
        {player + "Post/Resets", R"({"Id":"nobody"})", 200, ""},
        {player + "Post/UserDeviceData", R"({"Id":"nobody","DeviceModel":"","Version":"7"})", 200, ""},
        {player + "Post/Username", R"({"Id":"ann"})", 200, "ann~Soldier~"},
        {player + "Post/User", "<html>", 400, "the body is not a JSON object"},
        {"Leaderboard/AddUserToGroup", R"({"Id":"a~b"})", 400, "no id"},
        {"Users/Nothing", "", 404, ""},
    };
    for (const Case& expected : cases) {
        const Reply reply = Ask(expected.path, expected.body);
        EXPECT_EQ(reply.status, expected.status) << expected.path;
        EXPECT_EQ(reply.text, expected.text) << expected.path;
    }

    std::string odds = Ask(player + "Get/SummonData").text;
    EXPECT_TRUE(odds.starts_with("1~80~20~0~0~0~0~0~|2~78.55~21.05~0.4~0~0~0~0~|")) << odds;
    EXPECT_EQ(std::ranges::count(odds, '|'), 20);
    EXPECT_TRUE(Ask("RemoteConfiguration").text.find(R"("SeasonPass_LimitDate":"02/02/2026 00:00:00")") !=
                std::string::npos);
}

TEST_F(GameServerTest, ASaveIsReplacedOnlyByAWholeOne) {
    const Reply unknown = AskAs("ann", "Users/PlayerData/Get/PersistentData");
    EXPECT_EQ(unknown.status, 202);
    EXPECT_EQ(std::to_string(std::stoi(unknown.text)), unknown.text);

    const std::string save = MakeSave("Ann");
    // If a player's first upload gets lost, the next one makes up for it.
    EXPECT_EQ(Ask("Users/PlayerData/Validation", R"({"User":)" + Body("ann", save) + "}").status, 200);
    EXPECT_EQ(Store("ann", save.substr(0, save.size() / 2)), 409);
    EXPECT_EQ(Store("ann", "<html>*</html>"), 400);
    EXPECT_EQ(Store("ann", save + std::string(40000, '|')), 413);
    EXPECT_EQ(Store("", save), 400);
    EXPECT_EQ(Store("a~b", save), 400);
    EXPECT_EQ(Load("ann"), save);

    for (int i = 0; i < 10; ++i) EXPECT_EQ(Store("ann", MakeSave("Ann", std::to_string(i))), 200);
    EXPECT_EQ(Store("'; DROP TABLE saves; --", save), 400);
    Restart();
    EXPECT_EQ(Load("ann"), MakeSave("Ann", "9"));
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/DeleteUser").status, 200);
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/Get/PersistentData").status, 202);

    Database data(folder + "/server.db");
    EXPECT_EQ(data.Run("SELECT COUNT(*) FROM saves WHERE archived = 1")->front()[0], "5");
}

TEST_F(GameServerTest, ASaveThatArrivesAfterALaterOneChangesNothing) {
    const auto makeSave = [](const std::string& time) { return "5~|*01/05/2026 " + time + "~v7~|*"; };
    now = monday + 11 * day / 24 + 8000;
    // Saves in quick succession are dated a second apart, so they can be a little ahead of the clock.
    EXPECT_EQ(Store("ann", makeSave("11:00:10")), 200);
    EXPECT_EQ(Store("ann", makeSave("11:00:04")), 409);
    EXPECT_EQ(Load("ann"), makeSave("11:00:10"));
    // If the last save is far ahead of the clock, the clock has gone back, and an earlier save is accepted.
    EXPECT_EQ(Store("ann", makeSave("23:00:00")), 200);
    EXPECT_EQ(Store("ann", makeSave("12:00:00")), 200);
}

// Text after the last known group is cut off, unless a newer game sent it. Saves of older games, which have
// fewer groups, are kept whole.
TEST_F(GameServerTest, OnlyANewerGameMaySendMoreGroupsThanTheServerKnows) {
    std::string save = ReadKeptSave("late.txt");
    save.append(saveGroupCount - SaveGroups(save).count, '*');  // groups that are newer than this save
    const std::string junk(10000, 'x');
    const std::string older = save.substr(0, save.rfind('*', save.size() - 2) + 1);
    std::string newer = save + "1~|*", longest = save;
    newer.replace(newer.find("~v7~"), 4, "~v999~");
    // Make every number after the seed ten digits longer.
    for (std::size_t i = longest.find('*'); i < longest.size(); ++i) {
        if (longest[i] != '~' || !std::isdigit(longest[i - 1])) continue;
        longest.insert(i, 10, '0');
        i += 10;
    }
    const std::pair<std::string, std::string> cases[] = {
        {save, save}, {save + junk, save}, {save + "1~|*", save}, {older, older}, {newer, newer}};
    for (int i = 0; const auto& [sent, kept] : cases) {
        const std::string user = "user" + std::to_string(i++);
        EXPECT_EQ(Store(user, sent), 200);
        EXPECT_EQ(Load(user), kept);
    }
    EXPECT_EQ(Store("longest", longest), 200);
}

TEST_F(GameServerTest, SavesOfADeletedAccountGoAfterThirtyDays) {
    const auto keptSaves = [&] {
        Database data(folder + "/server.db");
        return data.Run("SELECT group_concat(user, ' ') FROM (SELECT user FROM saves ORDER BY number)")
            ->front()[0];
    };
    Store("ann", MakeSave("Ann"));
    Store("bob", MakeSave("Bob"));
    now += 100 * day;
    AskAs("ann", "Users/PlayerData/DeleteUser");  // long after her last save
    now += 29 * day;
    Store("ann", MakeSave("Ann", "2"));
    AskAs("ann", "Users/PlayerData/DeleteUser");  // she had started over, and deletes that game as well
    EXPECT_EQ(keptSaves(), "ann bob ann");
    now += 2 * day;
    Store("cid", MakeSave("Cid"));
    EXPECT_EQ(keptSaves(), "bob ann cid");
    now += 30 * day;
    Store("cid", MakeSave("Cid", "2"));
    EXPECT_EQ(keptSaves(), "bob cid cid");
}

TEST_F(GameServerTest, NothingNamesADeletedPlayerAfterThirtyDays) {
    for (const char* user : {"ann", "bob"}) {
        Store(user, MakeSave("Ann"));
        AskAs(user, "Users/PlayerData/Post/Resets");
        AskAs(user, "Users/PlayerData/Get/MailboxRewards");
        AskAs(user, "Users/PlayerData/Post/MailboxRewards");
        AskAs(user, "Leaderboard/AddUserToGroup");
    }
    AskAs("ann", "Users/PlayerData/DeleteUser");
    now += 31 * day;
    Store("bob", MakeSave("Bob"));
    Database data(folder + "/server.db");
    const auto known = [&] {
        std::string players;
        const auto tables = data.Run(
            "SELECT name FROM sqlite_master WHERE type = 'table' AND sql LIKE '%user%' ORDER BY name");
        for (const Database::Row& table : *tables) {
            const std::string statement = "SELECT group_concat(DISTINCT user) FROM " + table[0];
            players += table[0] + ":" + data.Run(statement.c_str())->front()[0] + " ";
        }
        return players;
    };
    const char* onlyBob = "enrolments:bob mails:bob players:bob resets:bob saves:bob scores:bob ";
    EXPECT_EQ(known(), onlyBob);
    data.Run("INSERT INTO players (user) VALUES ('ann')");  // older servers left deleted players here
    Restart();
    EXPECT_EQ(known(), onlyBob);
}

TEST_F(GameServerTest, APlayerWhoStartsOverGetsTheWelcomeMailAgain) {
    const auto mails = [&] { return AskAs("ann", "Users/PlayerData/Get/MailboxRewards").text; };
    Store("ann", MakeSave("Ann"));
    EXPECT_EQ(mails(), "MSWelcome~");
    AskAs("ann", "Users/PlayerData/Post/MailboxRewards");
    EXPECT_EQ(mails(), "");
    AskAs("ann", "Users/PlayerData/DeleteUser");
    EXPECT_EQ(mails(), "MSWelcome~");
}

TEST_F(GameServerTest, NoMailIsClosedBeforeThePlayerHasReceivedIt) {
    const auto close = [&] { return AskAs("ann", "Users/PlayerData/Post/MailboxRewards").status; };
    Store("ann", MakeSave("Ann"));
    AskAs("ann", "Users/PlayerData/Get/MailboxRewards");
    Restart();  // perhaps with a new mail in its tables
    EXPECT_EQ(close(), 409);
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/Get/MailboxRewards").text, "MSWelcome~");
    EXPECT_EQ(close(), 200);
}

TEST_F(GameServerTest, AResetIsDueOnceADayWeekMonthAndYear) {
    const auto due = [&] {
        std::string periods;
        for (const char* period : {"Daily", "Weekly", "Monthly", "Yearly"}) {
            const std::string path = std::string("Users/PlayerData/Get/") + period + "Reset";
            if (AskAs("ann", path).text == "true") periods += period[0];
        }
        return periods;
    };
    AskAs("ann", "Users/PlayerData/Post/Resets");
    now = monday + day - 1;
    EXPECT_EQ(due(), "");
    now = monday + day;
    EXPECT_EQ(due(), "D");
    AskAs("ann", "Users/PlayerData/Post/DailyReset");
    EXPECT_EQ(due(), "");
    now = monday + 7 * day;
    EXPECT_EQ(due(), "DW");
    now = monday + 27 * day;  // 1 February
    EXPECT_EQ(due(), "DWM");
    now = monday + 361 * day;  // 1 January
    EXPECT_EQ(due(), "DWMY");
    now = monday - 30 * day;  // if the clock goes back, nothing is due twice,
    EXPECT_EQ(due(), "");
    now += day;  // and the next day's reset still comes
    EXPECT_EQ(due(), "D");
}

TEST_F(GameServerTest, AConfirmationThatArrivesAfterMidnightCountsForTheDayBefore) {
    now = monday + day - 1000;
    Store("ann", MakeSave("Ann"));
    now = monday + day;
    AskAs("ann", "Users/PlayerData/Post/DailyReset");
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/Get/DailyReset").text, "true");
    now = monday - day;  // the clock has gone back since the save
    AskAs("ann", "Users/PlayerData/Post/DailyReset");
    now = monday;
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/Get/DailyReset").text, "true");
}

TEST_F(GameServerTest, SeasonsFollowEachOtherWhateverTheClockDoes) {
    const struct {
        const char* when;
        std::int64_t time;
        const char* end;
    } cases[] = {{"the first", monday, "02/02/2026"},
                 {"its last moment", monday + 28 * day - 1, "02/02/2026"},
                 {"the next", monday + 28 * day, "03/02/2026"},
                 {"an hour back: that goes on", monday + 28 * day - day / 24, "03/02/2026"},
                 {"an empty battery", 0, "03/02/2026"},
                 {"far ahead", monday + 3650 * day, "01/21/2036"},
                 {"put right: it lasts four weeks at most", monday + 40 * day, "03/09/2026"},
                 {"still", monday + 63 * day - 1, "03/09/2026"},
                 {"and is over", monday + 63 * day, "04/06/2026"}};
    for (const auto& [when, time, end] : cases) {
        now = time;
        const std::string values = Ask("RemoteConfiguration").text;
        EXPECT_THAT(values, HasSubstr(fmt::format(R"("SeasonPass_LimitDate":"{} 00:00:00")", end))) << when;
        Restart();
    }
}

TEST_F(GameServerTest, BoardsShowWhatTheSavesSay) {
    Store("ann", MakeSave("Ann"));
    Store("!maker", MakeSave("Maker"));
    const std::pair<std::string, std::string> rows[] = {
        {"TotalPowerData", "Ann~ann~12.5A~soldier|"},
        {"MineMaxDepth", "Ann~ann~40~soldier|"},
        {"TotalPopulationObtained", "Ann~ann~321~soldier|"},
        {"MaxProgressionData", "Ann~ann~normal~4~7~soldier|"},
        {"WorldBossRecordDmg", "Ann~ann~3B~soldier|"},
    };
    const auto ask = [&](const std::string& path, const std::string& board, const std::string& user) {
        return Ask("Leaderboard/" + path, R"({"Id":")" + user + R"(","LeaderboardId":")" + board + "\"}");
    };
    for (const auto& [board, row] : rows) {
        const std::string text = ask("GlobalLeaderboard", board, "ann").text;
        EXPECT_TRUE(text.starts_with(row)) << text;
        EXPECT_GT(std::ranges::count(text, '|'), 10);
        EXPECT_EQ(text.find("Maker"), std::string::npos);
    }
    std::string longestName;
    for (int i = 0; i < PlayerProfileInstance::longestName; ++i) longestName += "\U0001F600";
    Store("bob", MakeSave(longestName));
    EXPECT_THAT(ReadBoard("MineMaxDepth", "ann"), HasSubstr(longestName));

    // Players have to join two kinds of weekly boards. On Mondays, all weekly boards forget last week's
    // scores.
    EXPECT_FALSE(ask("GlobalLeaderboard", "TotalWorldBossScore", "ann").text.starts_with("Ann"));
    Ask("Leaderboard/AddUserToResetable", R"({"Id":"ann","Document":"TotalWorldBossScore"})");
    EXPECT_TRUE(
        ask("GlobalLeaderboard", "TotalWorldBossScore", "ann").text.starts_with("Ann~ann~6~soldier|"));

    EXPECT_EQ(ask("Group", "WeeklyMinedTiles", "ann").status, 404);
    AskAs("ann", "Leaderboard/AddUserToGroup");
    EXPECT_TRUE(ask("Group", "WeeklyMinedTiles", "ann").text.starts_with("Ann~ann~17~soldier|"));
    EXPECT_EQ(ask("Group", "WeeklyMinedTiles", "!maker").text, "DevUserID");
    now += 7 * day;
    EXPECT_EQ(ask("Group", "WeeklyMinedTiles", "ann").status, 404);
    for (const char* board : {"TotalWorldBossScore", "WorldBossRecordDmg"})
        EXPECT_THAT(ReadBoard(board, "ann"), AllOf(Not(HasSubstr("Ann~")), HasSubstr("~rival-10~0~")))
            << board;
}

TEST_F(GameServerTest, NobodyTakesLastWeeksNumbersIntoTheNewWeek) {
    const std::pair<const char*, const char*> boards[] = {{"WorldBossRecordDmg", "GlobalLeaderboard"},
                                                          {"TotalWorldBossScore", "GlobalLeaderboard"},
                                                          {"WeeklyMinedTiles", "Group"}};
    const auto join = [&] {
        AskAs("ann", "Leaderboard/AddUserToGroup");
        Ask("Leaderboard/AddUserToResetable", R"({"Id":"ann","Document":"TotalWorldBossScore"})");
    };
    Store("ann", MakeSave("Ann"));
    AskAs("ann", "Users/PlayerData/Post/Resets");
    join();
    for (const auto& [board, path] : boards)
        EXPECT_THAT(ReadBoard(board, "ann", path), HasSubstr("Ann~")) << board;

    // She plays past midnight on Sunday, and closes the game before it has renewed the week.
    now = monday + 7 * day + 60000;
    for (const auto& [board, path] : boards)
        EXPECT_THAT(ReadBoard(board, "ann", path), Not(HasSubstr("Ann~"))) << board;
    Store("ann", MakeSave("Ann", "2"));
    join();
    for (const auto& [board, path] : boards)
        EXPECT_THAT(ReadBoard(board, "ann", path), Not(HasSubstr("Ann~"))) << board;

    Store("ann", std::regex_replace(MakeSave("Ann", "3"), std::regex("01/05/2026"), "01/12/2026"));
    AskAs("ann", "Users/PlayerData/Post/WeeklyReset");
    join();
    for (const auto& [board, path] : boards)
        EXPECT_THAT(ReadBoard(board, "ann", path), HasSubstr("Ann~")) << board;
}

TEST_F(GameServerTest, NoBoardShowsTheIdOfAnotherPlayer) {
    for (const char* user : {"secret", "bob"}) {
        Store(user, MakeSave(user == std::string("bob") ? "Bob" : "Ann"));
        AskAs(user, "Leaderboard/AddUserToGroup");
    }
    for (const std::string& text : {ReadBoard("TotalPowerData", "bob"), ReadBoard("MineMaxDepth", "bob"),
                                    ReadBoard("WeeklyMinedTiles", "bob", "Group")}) {
        EXPECT_THAT(text, AllOf(HasSubstr("Ann~player-1~"), HasSubstr("Bob~bob~"), Not(HasSubstr("secret"))));
    }
    AskAs("secret", "Users/PlayerData/DeleteUser");
    EXPECT_THAT(ReadBoard("TotalPowerData", "bob"), Not(HasSubstr("Ann~")));
}

TEST_F(GameServerTest, ALongBoardListsTheBestAndThePlayerWhoRequestsIt) {
    server = std::make_unique<GameServer>(folder, GameServer::Memory::ForThisRun);
    Store("weak", MakeSave("Weak", "1", "999"));
    for (int i = 0; i < Leaderboards::mostRows; ++i) Store("user" + std::to_string(i), MakeSave("Many"));
    Store("strong", MakeSave("Strong", "1", "1.5AA"));
    const std::string ofStrong = ReadBoard("TotalPowerData", "strong"),
                      ofWeak = ReadBoard("TotalPowerData", "weak");
    EXPECT_THAT(ofStrong, AllOf(testing::StartsWith("Strong~strong~1.5AA~"), Not(HasSubstr("Weak"))));
    EXPECT_THAT(ofWeak, HasSubstr("Weak~weak~999~"));
    const auto rivals = std::ssize(FindAsset<ServerTablesSO>("server_tables")->rivals);
    EXPECT_EQ(std::ranges::count(ofWeak, '|'), Leaderboards::mostRows + 1 + rivals);
}

TEST_F(GameServerTest, NoCraftedSaveUpsetsTheBoards) {
    for (const char* position : {"normal~2147483647~1", "normal~11~1", "normal~10~11", "normal~0~1"}) {
        Store("eve", std::regex_replace(MakeSave("Eve"), std::regex("normal~4~7"), position));
        EXPECT_THAT(ReadBoard("MaxProgressionData", "eve"), Not(HasSubstr("Eve~"))) << position;
    }
    Store("eve", std::regex_replace(MakeSave("Eve"), std::regex("Eve"), "Eve|Bob"));
    EXPECT_THAT(ReadBoard("MineMaxDepth", "eve"), testing::StartsWith("Soldier~eve~40~|"));
}

TEST_F(GameServerTest, PlayersFromBeforeTheTableOfScoresAreOnTheBoards) {
    Store("ann", MakeSave("Ann"));
    server.reset();
    for (const char* statement : {"DROP TABLE scores", "DROP TABLE players"})
        Database(folder + "/server.db").Run(statement);
    Restart();
    EXPECT_THAT(ReadBoard("MineMaxDepth", "ann"), HasSubstr("Ann~ann~40~"));
}

TEST_F(GameServerTest, PlayersOfAnOlderGameAreOnTheBoards) {
    std::string save = MakeSave("Ann");
    save.pop_back();  // an older game does not write the last group
    EXPECT_EQ(Store("ann", save), 200);
    EXPECT_THAT(ReadBoard("TotalPowerData", "ann"), HasSubstr("Ann~ann~12.5A~"));
}

TEST_F(GameServerTest, DamagedDataIsNeverTakenForAnUnknownPlayer) {
    const Request load = {"/api/Users/PlayerData/Get/PersistentData", R"({"Id":"ann"})"};
    server.reset();
    std::ofstream(folder + "/server.db") << std::string(5000, 'x');
    Restart();
    EXPECT_EQ(server->HandleRequest(load).status, 500);
    server.reset();

    BuiltInServer(folder).HandleRequest({"/api/Users/PlayerData/Post/User", Body("ann", MakeSave("Ann"))});
    EXPECT_EQ(BuiltInServer(folder).HandleRequest(load).text, MakeSave("Ann"));
    EXPECT_EQ(std::filesystem::file_size(folder + "/server.db.damaged"), 5000);
}

TEST_F(GameServerTest, TheBuiltInServerAnswersWithoutAFolderForItsData) {
    const Request save = {"/api/Users/PlayerData/Post/User", Body("ann", MakeSave("Ann"))};
    EXPECT_EQ(server->HandleRequest(save).text, saveStored);
    BuiltInServer homeless(folder + "/server.db/no folder");
    const Reply reply = homeless.HandleRequest(save);
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.text, "") << "the save is only in memory, so it is not reported as stored";
}

TEST_F(GameServerTest, TheBuiltInServerAnswersWhenTheDiskIsFull) {
    ASSERT_TRUE(Database(folder + "/server.db").Run(R"(
        CREATE TRIGGER full BEFORE INSERT ON saves BEGIN SELECT RAISE(ABORT, 'disk is full'); END)"));
    BuiltInServer builtIn(folder);
    const Reply reply =
        builtIn.HandleRequest({"/api/Users/PlayerData/Post/User", Body("ann", MakeSave("Ann"))});
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.text, "");  // not "stored", because it is only in memory
}

TEST_F(GameServerTest, InvalidRequestsAreRefusedAndStoreNothing) {
    const std::string nobody = R"({"Id":")" + std::string(1 << 20, 'a') + "\"}";
    std::string manyFields = R"({"Id":"ann")";
    for (int i = 0; i < 100000; ++i) manyFields += R"(,")" + std::to_string(i) + R"(":"")";
    const std::string bodies[] = {nobody,
                                  R"({"Id":""})",
                                  "",
                                  std::string(4 << 20, '['),
                                  R"({"Id":"ann","User":{"User":{}}})",
                                  R"({"Id":"ann","More":{}})",
                                  manyFields + "}"};
    for (const char* path : {"Post/Resets", "Post/DailyReset", "Post/MailboxRewards"}) {
        for (const std::string& body : bodies)
            EXPECT_EQ(Ask(std::string("Users/PlayerData/") + path, body).status, 400) << body.substr(0, 40);
    }
    EXPECT_LT(std::filesystem::file_size(folder + "/server.db-wal"), 1 << 20);
}

TEST_F(GameServerTest, OnlyOperatorsSeeAllPlayers) {
    Store("ann", MakeSave("Ann, the 1st"));
    const std::string users = "/api/Operations/UsersInsightSnapshot";
    EXPECT_EQ(Ask("Operations/UsersInsightSnapshot").text,
              "id,name,difficulty,round,stage,hours,shownId\nann,Ann  the "
              "1st,normal,2,3,1.5,16642943678756682936\n");
    EXPECT_EQ(Ask("Operations/UsersBuyingsInsightSnapshot").text,
              "id,offer,times,shownId\nann,gems_pack,3,16642943678756682936\n");
    EXPECT_EQ(AskAs("ann", "Users/PlayerData/Get/PlayerTracking").text,
              "TRACK~1.5~2~0$~False~4~3~1~1~1~normal~2~3");
    EXPECT_EQ(server->HandleRequest({users, "", "", false}).status, 403);

    std::ofstream(folder + "/settings.json") << R"({"operatorKey": "secret"})";
    Restart();
    for (const bool isFromThisMachine : {false, true}) {
        EXPECT_EQ(server->HandleRequest({users, "", "", isFromThisMachine}).status, 403);
        EXPECT_EQ(server->HandleRequest({users, "", "guess", isFromThisMachine}).status, 403);
        EXPECT_EQ(server->HandleRequest({users, "", "secret", isFromThisMachine}).status, 200);
    }
}

// Operators find a player by the fingerprint at the end of his line, so no player may forge one.
TEST_F(GameServerTest, NoPlayerAddsALineToTheOperatorsTables) {
    std::string save = MakeSave("Eve");
    const std::string ending = R"(\",\n\u0085bob,1,2,3)";
    for (std::size_t at = save.find('*'); (at = save.find('~', at)) != save.npos; at += ending.size() + 1)
        save.insert(at, ending);
    EXPECT_EQ(Store("eve", save), 200);
    for (const char* table : {"UsersInsightSnapshot", "UsersBuyingsInsightSnapshot"}) {
        const std::string text = Ask(std::string("Operations/") + table).text;
        const std::string heading = text.substr(0, text.find('\n')), line = text.substr(text.find('\n') + 1);
        EXPECT_THAT(line, testing::StartsWith("eve,"));
        EXPECT_EQ(line.find('\n'), line.size() - 1) << line;
        EXPECT_EQ(std::ranges::count(line, ','), std::ranges::count(heading, ',')) << line;
        EXPECT_THAT(line, Not(HasSubstr("\""))) << "a quote would hide the lines that follow";
        EXPECT_THAT(line, Not(HasSubstr("\u0085"))) << "a terminal begins a line there";
    }
}

// A spreadsheet would run the formula, right beside the ids of all players.
TEST_F(GameServerTest, NoPlayerAddsAFormulaToTheOperatorsTables) {
    for (const std::string sign : {"=", "+", "-", "@", ";="}) {
        const std::regex firstLetter("([~|*])([^~|*])");
        Store(sign + "eve", std::regex_replace(MakeSave("Eve"), firstLetter, "$1" + sign + "$2"));
    }
    for (const char* table : {"UsersInsightSnapshot", "UsersBuyingsInsightSnapshot"}) {
        const std::string text = Ask(std::string("Operations/") + table).text;
        EXPECT_EQ(std::ranges::count(text, '\n'), 6);
        EXPECT_THAT(text, Not(testing::ContainsRegex("[\n,;][=+@-]")));
    }
}

}  // namespace
