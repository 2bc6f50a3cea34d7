#include "liveops/leaderboards/leaderboards.h"

#include <fmt/format.h>

#include "engine/interface/controls.h"
#include "framework/server_session.h"
#include "main_mode.h"
#include "platform/direct_server.h"
#include "platform/finished_work.h"
#include "records/liveops/calendars.h"
#include "records/modes/mine.h"
#include "records/player/resource_kinds.h"
#include "records/stats/rankings.h"
#include "startup/server/client_server_connection.h"
#include "stats/total_power.h"
#include "widgets/simple_panel.h"

namespace {

struct LeaderboardsTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        GetServerSession() = {"me", *DateTime::From({2026, 3, 15, 12, 0, 0})};
        GetPlayerData()->maxGlobalLevelProgression.currentRound = 8;
    }
};

std::string Rank(Leaderboard board, const char* id, const std::string& reply) {
    Shared<LeaderboardsSO>().SetLeaderboard(id, reply);
    std::string rows;
    for (const RankedUser& row : Shared<LeaderboardsSO>().GetRows(board)) {
        rows += fmt::format("{}.{}={} ", row.Position, row.Username, row.Value);
    }
    return rows;
}

TEST_F(LeaderboardsTest, BoardsAreRankedAndBadRowsAreLeftOut) {
    const struct {
        Leaderboard board;
        const char *id, *reply, *ranked;
    } cases[] = {
        {Leaderboard::Power, "TotalPowerData",
         "a~1~1.2B~|b~2~9.5B~|c~3~9.5B~|d~4~3N~|e~5~2P~|f~6~much?~|g~7~~|",
         "1.e=2P 2.d=3N 3.b=9.5B 3.c=9.5B 5.a=1.2B "},
        {Leaderboard::Mine, "MineMaxDepth",
         "x~9~40~|a~1~40~|e~5~40~|~2~99~|b~2~1.5~|short|c~3~-1~|d~4~41~|cut~8~77~",
         "1.d=41 2.e=40 3.a=40 4.x=40 "},
        {Leaderboard::Progression, "MaxProgressionData",
         "a~1~hard~10~10~|b~2~extreme~1~1~|c~3~hard~3~4~|d~4~nowhere~1~1~|e~5~hard~x~1~|f~6~hard~3|",
         "1.b=200 2.a=199 3.c=123 "},
        {Leaderboard::Mine, "MineMaxDepth", "", ""},
        {Leaderboard::Progression, "MaxProgressionData", "|", ""},
        {Leaderboard::Power, "TotalPowerData", "<html>Bad gateway</html>", ""},
    };
    for (const auto& one : cases) EXPECT_EQ(Rank(one.board, one.id, one.reply), one.ranked) << one.reply;
}

TEST_F(LeaderboardsTest, OnASlowLineTheWeeklyBoardsWaitForTheirGroup) {
    Create("Client", nullptr, [](Object& object) { object.Add<ClientServerConnection>(); });
    bool isInGroup = false;
    ServeDirectly("", [&](const Request& request) {
        if (request.path.ends_with("/AddUserToGroup")) FinishAfter(0.04, [&] { isInGroup = true; });
        if (request.path.ends_with("/Group")) return isInGroup ? Reply{200, "Ann~1~5~rook|"} : Reply{404, ""};
        return Reply{200, ""};
    });
    OnResetActionEnded().Raise();
    PlayOn(1);
    ServeDirectly("", {});
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::WeeklyMine).size(), 1u);
}

TEST_F(LeaderboardsTest, AGlobalBoardKeepsAHundredAndThePlayer) {
    std::string reply = "Me~me~1~rook|";
    for (int i = 2; i <= 250; ++i) reply += fmt::format("<size=900>{0}~{0}~{0}~nobody|", i);
    EXPECT_TRUE(Rank(Leaderboard::Mine, "MineMaxDepth", reply).ends_with("=151 250.Me=1 "));
    Rank(Leaderboard::WeeklyMine, "WeeklyMinedTiles", reply);
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::WeeklyMine).size(), 250u);

    OpenScreen("Leaderboard", "Mine");
    PlayOn(0.5);
    EXPECT_TRUE(FindShown("Foot/Own row"));
    EXPECT_EQ(FindLayoutFaults(), std::vector<std::string>());
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::Mine).back().Position, 250)
        << "the player's real position, not the 101st";
}

TEST_F(LeaderboardsTest, AllEightBoardsShowThePlayersValuesOfThisMoment) {
    auto& ranked = Shared<RankableVariablesSO>();
    Shared<MineInstanceListSO>().GetUnique()->mineMaxDepth = 11;
    AddResource({kinds::population, 12});
    ranked.worldBossRecordDmg = Big(13000);
    ranked.worldBossScore = 14;
    ranked.weeklyMinedTiles = 15;
    ranked.weeklyPopsObtained = 16;
    const std::pair<const char*, std::string> boards[leaderboardCount] = {
        {"TotalPowerData", CalculateTotalPower(PowerFor::Leaderboard).ToString()},
        {"MineMaxDepth", "11"},
        {"TotalPopulationObtained", "12"},
        {"MaxProgressionData", "70"},
        {"WorldBossRecordDmg", "13A"},
        {"TotalWorldBossScore", "14"},
        {"WeeklyMinedTiles", "15"},
        {"WeeklyPopulationObtained", "16"}};
    auto& received = Shared<LeaderboardsSO>();
    for (const auto& [id, value] : boards) {
        const bool isPosition = value == "70";
        received.SetLeaderboard(id,
                                isPosition ? "Ann~1~normal~2~1~|Old~me~normal~1~1~|" : "Ann~1~1~|Old~me~0~|");
    }
    received.UpdateRealTimeUserValues();
    for (int i = 0; i < leaderboardCount; ++i) {
        const RankedUser& first = received.GetRows(static_cast<Leaderboard>(i)).at(0);
        EXPECT_EQ(std::tie(first.Position, first.Username, first.Value),
                  std::tuple(1, GetPlayerProfile()->playerName, boards[i].second));
    }
}

}  // namespace
