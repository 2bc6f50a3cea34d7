#include <fmt/format.h>

#include "engine/figures/interface_figure.h"
#include "engine/interface/controls.h"
#include "engine/interface/scroll_view.h"
#include "main_mode.h"
#include "modes/board/board_connect_manager.h"
#include "modes/collection/collection_manager.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "records/visuals/skins.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

// Reads four rows of five digits.
ConnectGrid MakeGrid(std::string_view rows) {
    ConnectGrid grid;
    for (const ConnectCell cell : ConnectGrid::ListCells())
        grid[cell] = rows[cell.posY * 6 + cell.posX] - '0';
    return grid;
}

TEST(ConnectGrid, AChainTakesEqualNeighboursOfItsLastPieceOnly) {
    struct Case {
        const char* what;
        std::vector<ConnectCell> touched;
        std::size_t cleared;
    };
    const Case cases[] = {
        {"too short", {{0, 0}, {1, 0}}, 0},
        {"slanting", {{0, 0}, {1, 0}, {2, 1}}, 3},
        {"going back gives nothing back", {{0, 0}, {1, 0}, {2, 1}, {1, 0}, {0, 0}}, 3},
        {"another kind is passed over", {{0, 0}, {0, 1}, {1, 0}, {2, 0}, {2, 1}, {3, 2}}, 4},
        {"no leaps", {{0, 0}, {2, 1}, {3, 2}}, 0},
    };
    for (const auto& [what, touched, cleared] : cases) {
        ConnectGrid grid = MakeGrid("11234 23142 34213 02430");
        for (const ConnectCell cell : touched) grid.AddToConnection(cell);
        EXPECT_EQ(grid.EndConnection().size(), cleared) << what;
        const auto isEmpty = [&](ConnectCell cell) { return grid[cell] == ConnectGrid::empty; };
        EXPECT_EQ(std::ranges::count_if(ConnectGrid::ListCells(), isEmpty), cleared) << what;
    }
}

TEST(ConnectGrid, KnowsWhenNoChainIsLeft) {
    EXPECT_FALSE(MakeGrid("00110 22332 00110 22332").IsValidMoveAvailable());
    EXPECT_TRUE(MakeGrid("00110 22032 00110 22332").IsValidMoveAvailable());
    EXPECT_FALSE(ConnectGrid().IsValidMoveAvailable());
}

using BoardTest = MainModeTest;

TEST_F(BoardTest, AChainPaysABossesGoldForEachPair) {
    GlobalLevelProgression& place = Player().globalLevelProgression;
    place.currentRound = 2;
    place.currentStage = 3;
    const GlobalLevelDifficultySO& normal = *place.currentLevelDifficulty;
    const double base = (normal.bossGoldAmounts[12] * normal.bossGoldMultiplierDifficulty).ToDouble();
    for (const auto& [length, pairs] : {std::pair(3, 3), {4, 6}, {5, 10}}) {
        EXPECT_NEAR(BoardConnectManager::CalculateGold(length).ToDouble() / base, pairs, 1e-3);
    }
    Singleton<BlessingsSystemManager>::get()->ActivateAutoBlessings();
    EXPECT_GT(BoardConnectManager::CalculateGold(3).ToDouble() / base, 3.1) << "bonuses on gold count";
}

// Returns the first chain of three that it finds, or nothing if the board has none.
std::vector<ConnectCell> FindChain(const ConnectGrid& grid) {
    for (const ConnectCell middle : ConnectGrid::ListCells()) {
        std::vector<ConnectCell> ends = ConnectGrid::ListCells();
        std::erase_if(ends, [&](ConnectCell end) {
            return !ConnectGrid::IsAdjacent(middle, end) || grid[end] != grid[middle];
        });
        if (ends.size() >= 2) return {ends[0], middle, ends[1]};
    }
    return {};
}

TEST_F(BoardTest, AChainIsPaidByItsLengthAndNoOtherBeginsUntilTheBoardIsFull) {
    BoardConnectManager& board = *Singleton<BoardConnectManager>::get();
    int length = 0, longest = 0;
    board.OnItemConnected.Add(board, [&length](ConnectCell) { ++length; });
    const auto touch = [&board](const std::vector<ConnectCell>& cells) {
        for (const ConnectCell cell : cells) board.AddToConnection(cell);
    };
    for (int chain = 0; chain < 20; ++chain) {
        touch(FindChain(board.GetGrid()));
        touch(ConnectGrid::ListCells());
        SubstractResources(GetOwned(kinds::gold));
        board.EndConnection();
        EXPECT_NEAR(GetOwned(kinds::gold).amountIdleNumber.ToDouble(),
                    BoardConnectManager::CalculateGold(length).ToDouble(), 1);
        longest = std::max(longest, std::exchange(length, 0));
        touch(ConnectGrid::ListCells());
        ASSERT_EQ(length, 0);
        while (!board.IsGridActive()) StepFrame(0.05f);
    }
    EXPECT_GT(longest, 3);
}

TEST_F(BoardTest, AnotherThumbLeavesTheChainAlone) {
    EXPECT_EQ(PressControl("Statistics/Collect"), "");
    PlayOn(0.5f);
    const ConnectGrid& grid = Singleton<BoardConnectManager>::get()->GetGrid();
    const std::vector<ConnectCell> chain = FindChain(grid);
    const auto touch = [](int finger, TouchPhase phase, ConnectCell cell) {
        const Object* shown = FindShown(fmt::format("Board/Cell {} {}", cell.posX, cell.posY));
        SendTouch(finger, phase, shown->Get<Box>()->GetScreenArea().Center());
        PlayOn(0.02f);
    };
    touch(1, TouchPhase::Down, chain[0]);
    touch(1, TouchPhase::Moved, chain[1]);
    touch(2, TouchPhase::Down, chain[2]);
    touch(2, TouchPhase::Up, chain[2]);
    EXPECT_EQ(grid.GetConnection().size(), 2u);
    touch(1, TouchPhase::Up, chain[1]);
    EXPECT_TRUE(grid.GetConnection().empty());

    touch(1, TouchPhase::Down, chain[0]);
    touch(1, TouchPhase::Moved, chain[1]);
    EXPECT_EQ(grid.GetConnection().size(), 2u);
    EXPECT_EQ(PressControl("Statistics/Stats"), "");
    PlayOn(0.1f);
    EXPECT_TRUE(grid.GetConnection().empty()) << "but another thumb can close the board";
    SendTouch(1, TouchPhase::Up, {});
    PlayOn(0.02f);
}

// If the player takes only short chains, the board soon has no chain left.
TEST_F(BoardTest, ABoardWithoutAChainIsDealtAgain) {
    BoardConnectManager& board = *Singleton<BoardConnectManager>::get();
    int removed = 0, taken = 0;
    board.OnItemRemoved.Add(board, [&removed](ConnectCell, float) { ++removed; });
    while (removed == taken && taken < 1000) {
        const std::vector<ConnectCell> chain = FindChain(board.GetGrid());
        ASSERT_EQ(chain.size(), 3u);
        for (const ConnectCell cell : chain) board.AddToConnection(cell);
        board.EndConnection();
        taken += 3;
        while (!board.IsGridActive()) StepFrame(0.05f);
    }
    EXPECT_GE(removed, taken + ConnectGrid::xSize * ConnectGrid::ySize);
    EXPECT_TRUE(board.GetGrid().IsValidMoveAvailable());
}

using CollectionTest = MainModeTest;

TEST_F(CollectionTest, KillsCountOnceItIsOpenAndSeveralLevelsAreTakenAtOnce) {
    CollectionManager& collection = *Singleton<CollectionManager>::get();
    ZombieCollectionInstance& entry = *Player().ZombieCollectionInstanceList.front();
    collection.AddZombieKill(*entry.Model);
    EXPECT_EQ(entry.defeatedTimes, 0);

    Player().maxGlobalLevelProgression.currentRound = 10;
    const double attack = GetAttack();
    for (int kills = 0; kills < 60; ++kills) {
        EXPECT_EQ(IsBadgeOn("Collection"), kills >= 20);
        collection.AddZombieKill(*entry.Model);
    }
    EXPECT_EQ(GetAttack(), attack) << "levels wait until they are taken";
    OpenScreen("Collection");
    EXPECT_EQ(FindShown("Collection")->GetInChildren<InterfaceFigure>()->color, Color{})
        << "zombies that the player has defeated are shown in colour";
    collection.UpgradeAll();
    EXPECT_EQ(entry.Level, 2);
    EXPECT_NEAR(GetAttack() / attack, 1.04, 1e-4);
    EXPECT_FALSE(IsBadgeOn("Collection"));

    entry.defeatedTimes = 1'000'000;
    collection.UpgradeAll();
    EXPECT_EQ(entry.Level, 10);
    EXPECT_EQ(CollectionManager::GetTables().GetNextLevelKills(entry), 0);

    ZombieCollectionInstance& boss = *Player().ZombieCollectionInstanceList.back();
    for (int kills = 0; kills < 2; ++kills) collection.AddZombieKill(*boss.Model);
    EXPECT_TRUE(IsBadgeOn("Collection/Bosses")) << "bosses have a table of their own";
}

// The player flicks the list, and changes the page while it is still scrolling.
TEST_F(CollectionTest, AnotherPageBeginsAtItsTopAndStaysThere) {
    OpenScreen("Collection");
    PlayOn(1);
    ScrollView& list = *FindShown("Collection")->GetInChildren<ScrollView>();
    for (const TouchPhase phase : {TouchPhase::Down, TouchPhase::Moved, TouchPhase::Up}) {
        SendTouch(1, phase, {540, phase == TouchPhase::Down ? 1500.0f : 1400.0f});
        PlayOn(0.02f);
    }
    const float flicked = list.offset.y;
    PlayOn(0.04f);
    EXPECT_GT(list.offset.y, flicked) << "the list runs on";
    EXPECT_EQ(PressControl("Collection/Bosses"), "");
    PlayOn(0.5f);
    EXPECT_EQ(list.offset.y, 0);
}

}  // namespace
