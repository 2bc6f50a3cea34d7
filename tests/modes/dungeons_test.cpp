#include "records/modes/dungeons.h"

#include <map>

#include "ads/ads_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/battle_unit_controller.h"
#include "engine/interface/controls.h"
#include "main_mode.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "modes/dungeons/dungeon_status.h"
#include "modes/dungeons/zombie_king_dungeon_reward_gui.h"
#include "modes/owed_prizes.h"
#include "player/resources_manager.h"
#include "records/battle/campaign.h"
#include "records/liveops/vip.h"
#include "server/server_tables.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "widgets/card_view.h"
#include "widgets/simple_panel.h"

namespace {

struct Dungeons : MainModeTest {
    static BossRushDungeonSO& BossRush() { return *FindAsset<BossRushDungeonSO>("boss_rush"); }
    static ZombieKingDungeonSO& King() { return *FindAsset<ZombieKingDungeonSO>("zombie_king"); }
};

TEST(BossRush, TheBossesShareTheLifeOfTheLevel) {
    BossRushDungeonSO rush;
    rush.bossLifeAmounts = {Big(1000)};
    rush.modularBossList.resize(10);
    EXPECT_NEAR(rush.GetBossLife(0, 0).ToDouble(), 80, 0.01);
    EXPECT_NEAR(rush.GetBossLife(0, 1).ToDouble(), 84.44, 0.01);
    EXPECT_NEAR(rush.GetBossLife(0, 9).ToDouble(), 120, 0.01);
    rush.modularBossList.resize(1);
    EXPECT_NEAR(rush.GetBossLife(0, 0).ToDouble(), 1000, 0.01);
}

TEST_F(Dungeons, OnlyAWinOfTheHighestLevelOpensTheNext) {
    struct Case {
        const char *record, *selected, *recordAfter;
        int selectedAfter;
    };
    const Case cases[] = {{"4", "4", "5", 5},       {"4", "2", "4", 2},        {"99", "99", "100", 99},
                          {"100", "99", "100", 99}, {"100", "100", "100", 99}, {"3", "70", "4", 4},
                          {"x", "-2", "1", 1}};
    DungeonInstance& dungeon = GetDungeonInstance(BossRush());
    for (const Case& it : cases) {
        dungeon.record = it.record;
        dungeon.selectedRecord = it.selected;
        dungeon.ClearSelectedLevel();
        EXPECT_EQ(dungeon.record, it.recordAfter) << it.record << " " << it.selected;
        EXPECT_EQ(dungeon.GetSelectedLevel(), it.selectedAfter) << it.record << " " << it.selected;
    }
}

TEST_F(Dungeons, TheBossesOfARushAreAsStrongAsItsLevel) {
    constexpr int level = 6;
    DungeonInstance& record = GetDungeonInstance(BossRush());
    record.record = std::to_string(level);
    record.SelectLevel(level);
    LoadSceneAlone("LandingDungeon_BossRush");
    auto* spawner = Singleton<SpawnManager>::get();
    while (!spawner || spawner->currentSpawnedEnemies.empty()) {
        StepFrame(0.05f);
        spawner = Singleton<SpawnManager>::get();
    }
    const BattleUnitController& boss = *spawner->currentSpawnedEnemies.front();
    EXPECT_EQ(boss.atkInstance.RealValue.WriteText(), BossRush().bossATKAmounts[level].WriteText());
    EXPECT_EQ(boss.healthInstance.RealValue.WriteText(), BossRush().GetBossLife(level, 0).WriteText());
}

TEST_F(Dungeons, TheyShowWhatTheServerPays) {
    const ServerTablesSO& server = *AllAssets<ServerTablesSO>().front();
    const auto& goldRush = *FindAsset<GoldRushDungeonSO>("gold_rush");
    ASSERT_EQ(BossRush().CountLevels(), std::ssize(server.bossRushGems));
    ASSERT_EQ(goldRush.CountLevels(), std::ssize(server.goldRushGold));
    for (int level = 0; level < BossRush().CountLevels(); ++level) {
        EXPECT_EQ(GetLevelReward(BossRush(), level).amountInteger, server.bossRushGems[level]) << level;
        EXPECT_EQ(goldRush.bossGoldAmounts[level].WriteText(), server.goldRushGold[level].WriteText())
            << level;
    }
    Singleton<BlessingsSystemManager>::get()->ActivateAutoBlessings();
    EXPECT_GT(GetLevelReward(goldRush, 0).amountIdleNumber.ToDouble(),
              1.03 * goldRush.bossGoldAmounts[0].ToDouble())
        << "bonuses on gold count";
}

// The rewards are written as plain numbers, because the server needs them. So update them when the campaign's
// pace changes.
TEST_F(Dungeons, GoldRushPaysEightHoursOfTheIdleChest) {
    constexpr double zombiesInEightHours = 840;
    const auto& goldRush = *FindAsset<GoldRushDungeonSO>("gold_rush");
    for (int level = 0; level < goldRush.CountLevels(); ++level) {
        const auto stages = goldRush.pace->GetStages(level / roundsPerDifficulty + 1);
        const IdleNumber gold = stages[(level % roundsPerDifficulty + 1) * stagesPerRound - 1].gold;
        EXPECT_NEAR(goldRush.bossGoldAmounts[level].ToDouble() / gold.ToDouble(), zombiesInEightHours, 1)
            << level;
    }
}

TEST_F(Dungeons, TheKingsCardsFollowTheOddsAndFallBackOnTheLowestRarity) {
    const auto countTiers = [](const ZombieKingSummonData& odds) {
        std::map<int, int> tiers;
        for (const auto& card : DrawKingsCards(King(), odds)) ++tiers[card->Tier()];
        return tiers;
    };
    using Tiers = std::map<int, int>;
    Tiers drawn = countTiers({60, 25, 10, 5, 4000});
    EXPECT_EQ(drawn.size(), 4u);
    EXPECT_NEAR(drawn[RaritySO::Common], 2400, 150);
    EXPECT_NEAR(drawn[RaritySO::Epic], 200, 70);
    EXPECT_EQ(countTiers({0, 0, 0, 100, 50}), (Tiers{{RaritySO::Epic, 50}}));
    EXPECT_EQ(countTiers({0, 0, 0, 0, 50}), (Tiers{{RaritySO::Common, 50}}));

    King().allowedRarities = {FindAsset<RaritySO>("rare"), FindAsset<RaritySO>("uncommon")};
    EXPECT_EQ(countTiers({50, 0, 0, 50, 50}), (Tiers{{RaritySO::Uncommon, 50}}));
    King().permitedShopSections.clear();
    EXPECT_TRUE(countTiers({100, 0, 0, 0, 50}).empty());
}

TEST_F(Dungeons, TheKingsRarestCardIsDealtLast) {
    Cards cards = DrawKingsCards(King(), {0, 0, 0, 100, 1});
    const std::string rarest = cards.front()->CardSprite();
    for (const auto& card : DrawKingsCards(King(), {100, 0, 0, 0, 5})) cards.push_back(card);
    ShowKingsResult({.cards = cards});
    PlayOn(2);
    EXPECT_EQ(FindAll<CardView>().back()->picture->picture, rarest);
}

TEST_F(Dungeons, TheKingsListStopsBetweenTwoRowsOfCards) {
    ShowKingsResult({.cards = DrawKingsCards(King(), {60, 25, 10, 5, 4000})});
    for (int frame = 0; frame < 600; ++frame) {
        StepFrame(0.01f);
        ListShown();  // a list that is never drawn does not grow
    }
    const auto& list = *FindAll<CardView>().back()->GetObject().GetInParents<ScrollView>();
    const Rect seen = list.GetObject().Get<Box>()->GetScreenArea();
    EXPECT_GT(list.offset.y, 0);
    for (const Label* number : FindAll<Label>()) {
        if (number->GetObject().GetInParents<ScrollView>() != &list || !number->text.starts_with('x'))
            continue;
        const Object& plate = *number->GetObject().GetParent();
        const float top = plate.GetParent()->Get<Box>()->GetScreenArea().position.y;
        const float end = plate.Get<Box>()->GetScreenArea().End().y;
        EXPECT_TRUE(end <= seen.position.y || (top >= seen.position.y && end <= seen.End().y)) << top;
    }
}

TEST(OwedPrizes, OneWithoutAnAnswerDoesNotHoldUpTheOthers) {
    constexpr OwedPrizes owed("OwedInTest");
    for (const int round : {3, 0, 12, 3}) owed.Add(round);
    owed.Settle(12);
    owed.Settle(3);
    EXPECT_EQ(owed.List(), (std::vector{0, 3}));
    preferences::DeleteAll();
}

TEST_F(Dungeons, WithoutAKeyOrAVideoThePlayerIsOfferedKeys) {
    Tracked listener;
    int offers = 0;
    GetWallet().OnResourceMissing.Add(listener, [&](ResourceConfigurationSO*) { ++offers; });
    GetWallet().ClearResources();
    GetDungeonInstance(BossRush()).adCount = BossRush().adEntranceLimit;
    Singleton<DungeonManager>::get()->EnterDungeon(BossRush());
    EXPECT_EQ(offers, 1);
    EXPECT_FALSE(IsAdShowing());
}

TEST_F(Dungeons, TheColourOfTheButtonShowsWhetherItCostsAVideo) {
    Reach(10, 1);
    GetWallet().ClearResources();
    OpenScreen("Dungeons");
    PlayOn(0.1);
    const Color& color = FindShown("Dungeons/boss_rush/Enter")->Get<Frame>()->color;
    EXPECT_EQ(color, theme::special);
    AddResource({BossRush().dungeonKeySO, 1});
    PlayOn(0.1);
    EXPECT_EQ(color, theme::buy);
}

TEST_F(Dungeons, NoNumberOfTheServerTakesTheVideosAway) {
    SetRemoteValues(R"({"Dungeon_Ads": 1e12})");
    GetPlayerData()->VIPLevelInstance = FindAsset<VIPLevelSO>("vip_1")->GetNewInstance();
    OnVipCalculated().Raise();
    EXPECT_GT(BossRush().adEntranceLimit, 0);
}

TEST_F(Dungeons, TheMainScreenIsNotifiedOfARunOnce) {
    Tracked listener;
    std::string heard;
    OnDungeonExitted().Add(listener, [&] { heard += "exit "; });
    OnUpDungeon().Add(listener, [&] { heard += "up "; });
    OnBossRushCompleted().Add(listener, [&] { heard += "rush "; });
    OnZombieKingCompleted().Add(listener, [&] { heard += "king "; });
    const auto comeBack = [&](const DungeonSO& dungeon, DungeonStatus status) {
        heard.clear();
        CloseAllScreens();
        AddResource({dungeon.dungeonKeySO, 1});
        SetDungeonStatus(dungeon, status);
        for (int start = 0; start < 2; ++start) {
            Destroy(Singleton<DungeonManager>::get()->GetObject());
            BuildDungeons();
            PlayOn(0.5f);
        }
        return heard + (IsScreenOpen(dungeon.dungeonName) ? "window" : "");
    };
    EXPECT_EQ(comeBack(BossRush(), DungeonStatus::Finished), "exit up rush window");
    EXPECT_EQ(comeBack(BossRush(), DungeonStatus::Failed), "exit window");
    EXPECT_EQ(comeBack(King(), DungeonStatus::Finished), "exit up king ");
}

}  // namespace
