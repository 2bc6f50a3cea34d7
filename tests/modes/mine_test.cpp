#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <span>

#include "cards/chests/chest_earnings.h"
#include "device_in_memory.h"
#include "engine/interface/controls.h"
#include "engine/interface/touch.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/server_session.h"
#include "main_mode.h"
#include "modes/mine/mine_manager.h"
#include "modes/mine/mine_strata.h"
#include "modes/mine/mine_tracks.h"
#include "modes/mine/miner.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "modes/mine/tile_rewards.h"
#include "play_on.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "records/upgrades/research.h"
#include "stats/owned_effects_manager.h"
#include "the_player.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAreArray;

// Makes tiles from rows of letters, which may be separated by blanks. The rest is dirt.
MineTileList Lay(std::string letters, std::size_t rows = 13) {
    std::erase(letters, ' ');
    letters.resize(rows * mineWidth, 'D');
    MineTileList tiles;
    for (const char letter : letters)
        tiles.push_back(FindAsset<MineTileSO>(std::string(1, letter))->GetNewInstance());
    return tiles;
}

const std::string shaftToRow5 = "EDDDDD EDDDDD EDDDDD EDDDDD EDDDDD EDDDDD ";

class MineTest : public testing::Test {
protected:
    void SetUp() override {
        LoadContent("content");
        SeedRandom(5);
        BeginNewPlayer();
        Create("Managers", nullptr, [](Object& object) {
            object.Add<ResourcesManager>();
            object.Add<OwnedEffectsManager>();
            object.Add<RechargePickaxesManager>();
        });
        ComeIn();
    }
    void TearDown() override { UnloadEverything(); }

    void ComeIn() {
        BuildMine();
        StepFrame(0);
        mine = Singleton<MineManager>::get();
    }

    static void Set(MineTileList tiles) { GetMine().mineTilesInstanceListSO.SetInstances(std::move(tiles)); }
    static char LetterAt(int cell) { return MineManager::GetTiles()[cell]->GetModel()->Letter(); }

    static ResearchSO& SetResearch(const std::string& id, int level) {
        ResearchSO& model = *FindAsset<ResearchSO>(id);
        for (const auto& research : GetPlayerData()->researchInstances) {
            if (research->GetModel() == &model) research->levelResearch = level;
        }
        return model;
    }

    MineManager* mine = nullptr;
};

TEST_F(MineTest, LightFollowsOpenWaysFromTheTopButNotAroundCornersOrWalls) {
    const std::vector<bool> isLit = IlluminatePathFromTopRow(Lay("DDDDDE DDDDEE EDDEDD"));
    std::vector<int> lit;
    for (int cell = 0; cell < std::ssize(isLit); ++cell) {
        if (isLit[cell]) lit.push_back(cell);
    }
    EXPECT_THAT(lit, ElementsAre(4, 5, 9, 10, 11, 16, 17));
}

TEST_F(MineTest, ToolsStayWithinTheWalls) {
    const struct {
        SelectedTool tool;
        int cell;
        std::vector<int> covered;
    } cases[] = {{SelectedTool::Bomb, 0, {0, 1, 2, 6, 7, 12}},
                 {SelectedTool::Bomb, 53, {41, 46, 47, 51, 52, 53}},
                 {SelectedTool::Bomb, 20, {8, 13, 14, 15, 18, 19, 20, 21, 22, 25, 26, 27, 32}},
                 {SelectedTool::Drill, 48, {0, 6, 12, 18, 24, 30, 36, 37}},
                 {SelectedTool::Drill, 5, {5, 11, 17, 23, 29, 35, 41, 40}}};
    for (const auto& [tool, cell, covered] : cases) {
        EXPECT_THAT(ListCoveredCells(tool, cell, 78), UnorderedElementsAreArray(covered)) << cell;
    }
}

TEST_F(MineTest, ItSinksAsFarAsOpenTilesLieUnderOpenTiles) {
    const std::pair<std::string, int> cases[] = {{shaftToRow5, 0},
                                                 {shaftToRow5 + "DEDDDD", 0},
                                                 {"DDDDDE EDDDDD EDDDDD EDDDDD EDDDDD EDDDDD EDDDDD", 0},
                                                 {shaftToRow5 + "EDDDDD DEDDDD", 1},
                                                 {shaftToRow5 + "EDDDDD EDDDED DDDDED", 3}};
    for (const auto& [rows, descent] : cases) EXPECT_EQ(CountDescent(Lay(rows)), descent) << rows;
}

TEST_F(MineTest, ARowOfTheDepthTableBeginsBelowItsDepth) {
    const MineTileProbabilitiesSO& table = *GetMine().GetModel()->tileProbabilitiesSO;
    for (const auto& [depth, row] : {std::pair(0, 0), {50, 0}, {51, 50}, {99999, 3000}}) {
        EXPECT_EQ(table.GetRow(depth).depth, row);
    }
}

TEST_F(MineTest, NewRowsComeFromTheTableOfTheirDepth) {
    // If no tile has a weight, there is only dirt.
    GetMine().GetModel()->tileProbabilitiesSO->tileProbabilities[1].weights = {};
    for (const auto& [depth, isOnlyDirt] : {std::pair(20, false), {60, true}, {200, false}}) {
        GetMine().mineMaxDepth = depth;
        Set(Lay(shaftToRow5 + shaftToRow5 + "EDDDDD"));
        mine->SetupTiles();
        EXPECT_EQ(GetMine().mineMaxDepth, depth + 7);
        const auto newRows = std::span(MineManager::GetTiles()).last(7 * mineWidth);
        const auto isDirt = [](const auto& tile) { return tile->GetModel()->Letter() == 'D'; };
        EXPECT_EQ(std::ranges::all_of(newRows, isDirt), isOnlyDirt) << depth;
        while (mine->IsGridMoving()) StepFrame(1);
    }
}

TEST_F(MineTest, APickaxeCostsOneForEachHitButPrizesAreFree) {
    Set(Lay("ESDDDD EZBDDD"));
    AddResource({kinds::pickaxes, 2});
    mine->Strike(8);  // in the dark, so this does nothing
    mine->Strike(1);
    EXPECT_EQ(LetterAt(1), 'S');
    EXPECT_EQ(GetMine().minedTiles, 0);
    mine->Strike(1);
    mine->Strike(2);  // no pickaxe is left
    mine->Strike(7);
    EXPECT_THAT((std::vector{LetterAt(1), LetterAt(2), LetterAt(7), LetterAt(8)}),
                ElementsAre('E', 'D', 'R', 'B'));
    EXPECT_EQ(Owned(kinds::pickaxes), 0);
    EXPECT_EQ(Owned(kinds::ore), 30);
    EXPECT_EQ(GetMine().minedTiles, 2);
    EXPECT_EQ(Shared<RankableVariablesSO>().weeklyMinedTiles, 2);
    EXPECT_EQ(Singleton<MinePickaxeRewardManager>::get()->GetCurrentRewardInstance()->currentValue, 2);
}

TEST_F(MineTest, EachTilePaysItsKindAndOreGrowsByWholeHundreds) {
    SetResearch("R3", 10);
    SetResearch("R11", 5);  // with R3, this adds up to +150 % ore
    const std::tuple<const char*, ResourceConfigurationSO*, double, double> cases[] = {
        {"B", kinds::ore, 60, 60},         {"Y", kinds::ore, 200, 200},  {"G", kinds::ore, 600, 600},
        {"U", kinds::ore, 151000, 151000}, {"J", kinds::gems, 50, 200},  {"H", kinds::ore, 75, 300},
        {"H", kinds::pickaxes, 1, 10},     {"P", kinds::pickaxes, 1, 3}, {"O", kinds::bombs, 1, 1},
        {"I", kinds::drills, 1, 1},        {"Q", kinds::shards, 1, 1},   {"S", kinds::ore, 0, 0}};
    for (const auto& [letter, kind, least, most] : cases) {
        const double before = Owned(kind);
        GiveRewardToPlayer(*FindAsset<MineTileSO>(letter));
        EXPECT_NEAR(Owned(kind) - before, (least + most) / 2, (most - least) / 2 + 0.01) << letter;
    }
    const int cards = CountCopies();
    GiveRewardToPlayer(*FindAsset<MineTileSO>("C"));
    EXPECT_EQ(CountCopies(), cards + 1);
}

TEST_F(MineTest, GemsAreSavedAsTheyComeOut) {
    AddResource({kinds::pickaxes, 2});
    DeviceInMemory device;
    for (const char tile : {'D', 'J'}) {
        Set(Lay(std::string("E") + tile));
        GetMine().mineMaxDepth = 21;
        device.Forget();
        mine->Strike(1);
        EXPECT_EQ(device.HoldsEverything(), tile == 'J');
        PlayOn(1.1);
    }
}

TEST_F(MineTest, ResearchBringsMorePickaxesAndShortensTheirPeriodToAMinuteAtMost) {
    auto& recharge = *Singleton<RechargePickaxesManager>::get();
    const int limit = recharge.GetLimit();
    const ResearchSO& shed = SetResearch("R5", 10);
    EXPECT_EQ(recharge.GetLimit() - limit, shed.researchStructInfo.back().multiplierBonus.ToDouble());
    ResearchSO& grindstones = SetResearch("R9", 10);
    for (const auto& [percent, seconds] : {std::pair(20, 720), {100, 60}}) {
        grindstones.researchStructInfo.back().multiplierBonus = Big(percent);
        recharge.StopRecharge();
        recharge.StartRecharging();
        EXPECT_EQ(recharge.GetRemainingSeconds(), seconds);
    }
    for (int second = 0; second < 130; ++second) {
        GetServerSession().networkTime = GetServerSession().networkTime + 1;
        PlayOn(1);
    }
    EXPECT_EQ(recharge.GetAmount(), 2) << "the second pickaxe takes another minute";
}

TEST_F(MineTest, ADrillPaysAndSinksInOneStepAndTakesNoSecondStroke) {
    Set(Lay("EDDGDD DDDSDD DDDVDD"));
    AddResource({kinds::drills, 2});
    AddResource({kinds::pickaxes, 5});
    mine->SelectTool(SelectedTool::Drill);
    mine->Strike(9);
    EXPECT_EQ(Owned(kinds::ore), 400);
    EXPECT_EQ(GetMine().mineMaxDepth, 7);
    EXPECT_EQ(GetMine().minedTiles, 9);
    EXPECT_EQ(Singleton<MinePickaxeRewardManager>::get()->GetCurrentRewardInstance()->currentValue, 3);
    EXPECT_EQ(mine->GetSelectedTool(), SelectedTool::Pickaxe);  // because there is no bomb
    mine->Strike(2);
    EXPECT_EQ(Owned(kinds::pickaxes), 5);
    PlayOn(1.1);
    mine->Strike(2);
    EXPECT_EQ(Owned(kinds::pickaxes), 4);
    EXPECT_EQ(Owned(kinds::drills), 1);
}

TEST_F(MineTest, DepthMilestonesComeOneAfterTheOther) {
    const auto prizeAt = [](const char* depth) { return FindAsset<MineDepthRewardSO>(depth)->prize; };
    auto& track = *Singleton<MineDepthRewardManager>::get();
    track.Claim();
    EXPECT_EQ(Owned(kinds::gems), 0);
    GetMine().mineMaxDepth = 100;
    track.UpdateMineDepth();
    track.Claim();
    EXPECT_EQ(Owned(kinds::gems), prizeAt("depth_20").reward.specificationNumberInteger);
    EXPECT_EQ(track.GetCurrentRewardInstance()->GetModel()->depth, 50);
    const int cards = CountCopies();
    track.Claim();
    EXPECT_EQ(CountCopies(), cards + prizeAt("depth_50").summonQuantity);
    track.Claim();
    EXPECT_NEAR(Owned(kinds::gold) / CalculateEarnings(prizeAt("depth_100").hoursQuantity * 60).ToDouble(), 1,
                0.01);
    EXPECT_FALSE(track.IsClaimable());
}

TEST_F(MineTest, StepsCarryOverAndTheLastToolMilestoneRepeats) {
    auto& track = *Singleton<MinePickaxeRewardManager>::get();
    for (const auto& milestone : GetMine().minePickaxeRewardInstanceListSO.GetItems()) {
        milestone->isClaimed = milestone->GetModel() != GetMine().GetModel()->lastGemsReward;
    }
    for (const int carry : {1, 2, 0}) {
        while (!track.IsClaimable()) track.CountUsedDrillOrBomb();
        track.Claim();
        track.Claim();
        EXPECT_EQ(track.GetCurrentRewardInstance()->currentValue, carry);
    }
    EXPECT_EQ(Owned(kinds::gems),
              3 * GetMine().GetModel()->lastGemsReward->prize.reward.specificationNumberInteger);
}

TEST_F(MineTest, AMilestoneOfManualsPaysAllOfThem) {
    auto& track = *Singleton<MinePickaxeRewardManager>::get();
    GetMine().minePickaxeRewardInstanceListSO.GetItems().front()->isClaimed = true;
    while (!track.IsClaimable()) track.CountUsedDrillOrBomb();
    track.Claim();
    double manuals = 0;
    for (ResourceConfigurationSO* kind : AllAssets<ResourceConfigurationSO>()) {
        if (kind->ID.ends_with("_manuals")) manuals += Owned(kind);
    }
    EXPECT_EQ(manuals, FindAsset<MinePickaxeRewardSO>("tools_2")->prize.promotionManualQuantity);
}

TEST_F(MineTest, TwoThousandRowsDownThereAreWholeRowsWholeSpotsAndAWayOn) {
    AddResource({kinds::pickaxes, 100000});
    int prizes = 0;
    while (GetMine().mineMaxDepth < 2000) {
        const MineTileList& tiles = MineManager::GetTiles();
        ASSERT_TRUE(tiles.size() % mineWidth == 0 && tiles.size() >= 13 * mineWidth);
        const auto inSpots =
            std::ranges::count_if(tiles, [](const auto& tile) { return tile->GetModel()->IsInSpot(); });
        ASSERT_TRUE(inSpots == 0 || inSpots == 2 || inSpots == 4);

        const std::vector<bool> isLit = IlluminatePathFromTopRow(tiles);
        std::vector<int> reached;
        for (int cell = 0; cell < std::ssize(tiles); ++cell) {
            if (isLit[cell] && !tiles[cell]->IsOpen()) reached.push_back(cell);
        }
        ASSERT_FALSE(reached.empty()) << GetMine().mineMaxDepth;
        const int cell = reached[RandomInt(0, std::ssize(reached))];
        prizes += tiles[cell]->GetModel()->IsReward();
        mine->Strike(cell);
        while (mine->IsGridMoving()) StepFrame(1);
        if (GetMine().mineMaxDepth % 10 == 0) {  // as if back from another mode
            Destroy(mine->GetObject());
            ComeIn();
        }
    }
    EXPECT_GT(prizes, 30);
}

using MineWindow = MainModeTest;

TEST_F(MineWindow, ItsFirstPictureShowsTheRockOfItsDepthAndTheHeroOfTheMoment) {
    Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    GetMine().mineMaxDepth = 100;
    for (const auto& hero : Player().charactersList) {
        Player().currentPlayerCharacter = hero;
        OpenScreen("Mine");
        EXPECT_EQ(Find<MineRock>()->topDepth, 100 - goalRow);
        EXPECT_EQ(Find<Miner>()->GetObject().GetInChildren<PlayerUIAvatar>()->UnitModel, hero->GetModel());
        CloseAllScreens();
        PlayOn(0.5);
    }
}

TEST_F(MineWindow, ANoticeLeavesItsPrizesInSight) {
    Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    OpenScreen("Mine");
    PlayOn(0.5f);
    ShowNotice("You can't mine here!");
    const auto findArea = [](const char* name) { return FindShown(name)->Get<Box>()->GetScreenArea(); };
    EXPECT_GE(findArea("Notices/Notice").position.y, findArea("Mine/Tools").End().y);
}

TEST_F(MineWindow, EachOfTwoThumbsStrikesItsOwnTile) {
    Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    const int pickaxes = GetOwned(kinds::pickaxes).amountInteger;
    AddResource({kinds::bombs, 2});
    AddResource({kinds::drills, 2});
    GetMine().mineTilesInstanceListSO.SetInstances(Lay("DEDDED"));
    OpenScreen("Mine");
    PlayOn(0.5f);
    const auto touch = [](int finger, TouchPhase phase, int cell) {
        const Box& tile = *FindShown(fmt::format("Mine/Tile {}", cell))->Get<Box>();
        SendTouch(finger, phase, tile.GetScreenArea().Center());
        PlayOn(0.05f);
    };
    // Drumming: the second thumb comes down before the first lifts.
    touch(1, TouchPhase::Down, 0);
    touch(2, TouchPhase::Down, 3);
    touch(1, TouchPhase::Up, 0);
    touch(2, TouchPhase::Up, 3);
    EXPECT_EQ(MineManager::GetTiles()[0]->GetModel()->Letter(), 'E');
    EXPECT_EQ(MineManager::GetTiles()[3]->GetModel()->Letter(), 'E');
    EXPECT_EQ(GetOwned(kinds::pickaxes).amountInteger, pickaxes - 2);

    // A hand that holds the phone rests on the shaft while the other aims a bomb.
    Singleton<MineManager>::get()->SelectTool(SelectedTool::Bomb);
    touch(1, TouchPhase::Down, 26);
    touch(2, TouchPhase::Down, 0);
    touch(1, TouchPhase::Up, 26);
    PlayOn(1.5f);
    EXPECT_EQ(MineManager::GetTiles()[26]->GetModel()->Letter(), 'E');
    EXPECT_EQ(MineManager::GetTiles()[2]->GetModel()->Letter(), 'D');
    touch(2, TouchPhase::Lost, 0);
    EXPECT_EQ(GetOwned(kinds::bombs).amountInteger, 1);
}

}  // namespace
