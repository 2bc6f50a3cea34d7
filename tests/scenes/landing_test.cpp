#include <gtest/gtest.h>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_unit_controller.h"
#include "battle/units/health_bars.h"
#include "battle/units/player_battle_manager.h"
#include "cards/summons/open_shop_action.h"
#include "characters/player_character_selection_manager.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/interface/touch.h"
#include "main_mode.h"
#include "modes/mine/mine_tracks.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "platform/files.h"
#include "player/resources_manager.h"
#include "records/battle/enemies.h"
#include "records/characters/characters.h"
#include "records/modes/dungeons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"
#include "skills/ultimate_skill_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "widgets/badges.h"
#include "widgets/card_view.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"
#include "widgets/unused/rewards_manager.h"

namespace {

struct LandingTest : MainModeTest {
    std::string Press(const char* control) {
        EXPECT_EQ(PressControl(control), "");
        PlayOn(0.1f);
        return FindShown("Notices/Notice")->GetInChildren<Label>()->text;
    }
};

TEST_F(LandingTest, ALockedTabSaysWhatOpensIt) {
    Forget("SummonGears");
    EXPECT_EQ(Press("Camp"), "Unlock at <color=#BF9D27>Normal 2-6</color>");
    EXPECT_EQ(Press("Shop"), "Unlock at <color=#BF9D27>Quest 2</color>");

    Singleton<LandingGameplayLimiterManager>::get()->IsLandingUnlocked = false;
    EXPECT_EQ(FindAsset<MainButtonSO>("Shop")->Explain(), "Unlock at <color=#BF9D27>Zazozidoza 1</color>");

    SetRemoteValues(R"({"SpecialOpsTab": false, "ShopTab": false})");
    EXPECT_EQ(Press("Ops"), "Feature currently under maintenance.");
    EXPECT_EQ(Press("Shop"), "Feature currently under maintenance.");
}

TEST_F(LandingTest, NothingPointsOrLeadsToFeaturesThatAreSwitchedOff) {
    Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    Reach(10, 1);
    AddResource({kinds::ore, Big(1e6)});
    GetMine().mineMaxDepth = 100;
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"Hero", [] { EXPECT_EQ(PressControl("Slot 1/Empty"), ""); }},
        {"Shop", [] { GoToShop(*GetPlayerCards(CardKind::Gear).front()); }},
        {"Shop",
         [] { PlayerCharacterSelectionManager::FollowMethod(*RecordOf(Player().charactersList, "orion")); }}};
    for (const bool isOn : {true, false}) {
        if (!isOn)
            SetRemoteValues(R"({"ShopTab": false, "CharacterTab": false, "Mine": false, "Research": false})");
        Singleton<MineDepthRewardManager>::get()->UpdateMineDepth();
        PlayOn(1.1);
        for (const char* dot : {"Camp/Mine", "Camp/Research"}) EXPECT_EQ(IsBadgeOn(dot), isOn) << dot;
        for (const auto& [screen, follow] : ways) {
            follow();
            PlayOn(0.1);
            EXPECT_EQ(IsScreenOpen(screen), isOn) << screen;
            CloseAllScreens();
        }
    }
}

TEST_F(LandingTest, APadlockLeavesTheNameOfItsTabFree) {
    OpenScreen("Hero");
    PlayOn(0.5f);
    for (const std::string tab : {"Skills", "Companions", "Mastery"}) {
        const Label& name = *FindShown(tab)->GetInChildren<Label>();
        const float height = name.style.size * 0.7f;
        const Vec2 size = {MeasureText(Capitalize(tab), name.style).x * name.FindScale(), height};
        const Vec2 middle = name.GetObject().Get<Box>()->GetScreenArea().Center();
        const Object& padlock = FindShown(tab + "/Lock")->GetInChildren<Image>()->GetObject();
        const Vec2 hidden = padlock.Get<Box>()->GetScreenArea().Overlap({middle - size * 0.5f, size}).size;
        EXPECT_EQ(hidden.x * hidden.y, 0) << tab;
    }
}

TEST_F(LandingTest, NothingSticksOutFromBehindTheLockOfASection) {
    OpenScreen("Shop");
    PlayOn(0.5f);
    const auto findArea = [](const Object& object) { return object.Get<Box>()->GetScreenArea(); };
    const Object& condition = FindShown("Shop/Skills/Lock")->GetInChildren<Label>()->GetObject();
    const float top = findArea(*condition.GetParent()).position.y;
    // Shows all parts of the button, even the sign for a video, which appears only if gems are missing.
    for (Object* part : FindShown("Shop/Skills/Summon big")->GetChildren()) {
        part->SetActive(true);
        EXPECT_GE(findArea(*part).position.y, top);
    }
    const Rect section = findArea(*FindShown("Shop/Skills"));
    for (const Label* label : FindAll<Label>())
        EXPECT_FALSE(label->text == "0 / 1000" && section.Contains(findArea(label->GetObject()).Center()));
}

TEST_F(LandingTest, ANoticeLeavesTheLifeOfEveryBossInSight) {
    Press("Camp");
    PlayOn(1);
    const float noticeEnd =
        FindShown("Notices/Notice")->GetInChildren<Frame>()->GetObject().Get<Box>()->GetScreenArea().End().y;
    SpawnManager& spawner = *Singleton<SpawnManager>::get();
    for (EnemyUnitModelSO* boss : FindAsset<BossRushDungeonSO>("boss_rush")->modularBossList) {
        spawner.CallSpawnBossRushBoss(*boss, {1, 3}, {1, 0});
        const HealthBars& life = *spawner.currentSpawnedEnemies.front()->healthBar;
        const Vec3 top =
            life.GetObject().GetWorldPosition() + Vec3{0, life.size.y / 2 * life.GetObject().ToWorld().yy};
        EXPECT_GE(FindAll<Camera>().front()->ToScreen(top).y, noticeEnd) << boss->ID;
    }
}

TEST_F(LandingTest, APhoneThatIsFoldedStillShowsEveryCard) {
    Reach(9, 1);
    SetScreenSize({2120, 2120});
    OpenScreen("Hero", "Skills");
    PlayOn(0.2f);
    SetScreenSize({1080, 1920});
    PlayOn(0.2f);
    for (const CardView* card : FindAll<CardView>()) {
        const Rect area = card->GetObject().Get<Box>()->GetScreenArea();
        EXPECT_TRUE(area.position.x >= 0 && area.End().x <= 1080) << area.position.x;
    }
}

TEST_F(LandingTest, TheMarkerOfTheOpenTabGlidesToTheNext) {
    Reach(9, 1);
    const auto open = [](const char* tab) {
        PressControl(tab);
        PlayOn(0.1f);
        return FindShown("Tabs/Marker")->position.x;
    };
    const float hero = FindShown("Tabs/Hero")->position.x, shop = FindShown("Tabs/Shop")->position.x;
    EXPECT_EQ(open("Hero"), hero) << "the first one is lit where it is";
    PlayOn(0.5f);
    const float onTheWay = open("Shop");
    EXPECT_TRUE(hero < onTheWay && onTheWay < shop) << onTheWay;
    PlayOn(0.5f);
    EXPECT_EQ(FindShown("Tabs/Marker")->position.x, shop);
}

TEST_F(LandingTest, AThumbThatMissesTheCrossOfTheOpenTabStillClosesIt) {
    Reach(9, 1);
    for (const Vec2 miss : {Vec2{0, 0}, Vec2{0, -40}, Vec2{-30, -35}, Vec2{40, 15}}) {
        PressControl("Hero");
        PlayOn(0.5f);
        const Object& cross = *FindShown("Tabs/Marker")->GetChildren().back();
        SendTap(cross.Get<Box>()->GetScreenArea().Center() + miss);
        PlayOn(0.5f);
        EXPECT_FALSE(IsAnyTabOpen()) << miss.x << ", " << miss.y;
    }
}

TEST_F(LandingTest, AThumbThatMissesTheGreenPlusStillPressesIt) {
    SendTap(FindControl("More gold")->Get<Box>()->GetScreenArea().Center() + Vec2{-40, 35});
    PlayOn(0.5f);
    EXPECT_TRUE(IsScreenOpen("Promotion"));
}

TEST_F(LandingTest, AThumbThatMissesAButtonBesideTheFightStillPressesIt) {
    Reach(9, 1);
    PlayOn(1);
    const std::pair<const char*, Vec2> misses[] = {{"Collection", {-60, 0}}, {"Collection", {0, -47}},
                                                   {"Blessings", {0, 47}},   {"Settings", {60, 0}},
                                                   {"Settings", {0, 49}},    {"Mailbox", {0, -49}},
                                                   {"Leaderboard", {0, 56}}, {"Leaderboard", {-45, 0}}};
    for (const auto& [button, miss] : misses) {
        const Object& missed = *FindControl(std::string("Side buttons/") + button);
        const std::vector<Object*> hits = FindObjectsAt(missed.Get<Box>()->GetScreenArea().Center() + miss);
        EXPECT_TRUE(!hits.empty() && hits.front()->LiesIn(missed)) << button << miss.x << ", " << miss.y;
    }
}

TEST_F(LandingTest, TheBagShowsWhatThePlayerOwns) {
    Press("Inventory");
    AddResource({FindAsset<ResourceConfigurationSO>("bombs"), 4321});
    PlayOn(1);
    EXPECT_TRUE(IsScreenOpen("Inventory"));
    EXPECT_TRUE(std::ranges::count(FindAll<Label>(), "4321", &Label::text));
}

TEST_F(LandingTest, ABoughtLevelShinesOnTheSoldier) {
    const Object& glow = *PlayerBattleManager::GetSoldier()->showParticlesPosition;
    ASSERT_EQ(glow.GetChildren().size(), 0u);
    Singleton<ResourcesManager>::get()->AddResource(FindAsset<ResourceConfigurationSO>("gold"), {1, 3});
    StatisticInstance& attack = *GetPlayerData()->GetStatistic(FindAsset<StatisticSO>("attack"));
    Singleton<PlayerStatisticsUpgradeManager>::get()->UpgradeStatistic(attack);
    EXPECT_EQ(glow.GetChildren().size(), 1u);
}

TEST_F(LandingTest, TapsDuringTheUltimatesStrikeFillItsBarUntilTheEnd) {
    auto& ultimate = *Singleton<UltimateSkillManager>::get();
    const Slider& bar = *FindShown("Skill bar/Charge")->GetInChildren<Slider>();
    const auto hit = [&](int times) {
        for (; times > 0; --times) ultimate.RechargeUltimateSkill();
        PlayOn(0.3);
    };
    hit(25);  // a full charge, and a quarter of the next
    EXPECT_NEAR(bar.value, 0.25, 0.01);
    EXPECT_EQ(PressControl("Ultimate"), "");
    PlayOn(0.3);
    EXPECT_EQ(bar.value, 0);
    hit(5);
    EXPECT_GT(bar.value, 0.2);
    PlayOn(8);
    EXPECT_EQ(bar.value, 0);
}

TEST_F(LandingTest, RewardsFlyToTheirCounter) {
    auto* gems = FindAsset<ResourceConfigurationSO>("gems");
    const int before = Singleton<ResourcesManager>::get()->GetResourceAmount<int>(gems);
    const auto gained = [&] {
        return Singleton<ResourcesManager>::get()->GetResourceAmount<int>(gems) - before;
    };
    CreateCanvas("Prize", 0, [&](Object& prize) {
        auto& origin = prize.Add<RewardsOrigin>();
        origin._resourceConfiguration = gems;
        origin._travellerOrigin = &prize.Add<SimpleTravelerOrigin>();
    });
    const RewardData reward(Specification{gems, {}, 20});
    Singleton<RewardsManager>::get()->ClaimRewardWithTravellers(reward);
    EXPECT_EQ(gained(), 0);
    PlayOn(2);
    EXPECT_EQ(gained(), 20);
    reward.ClaimRewards();
    EXPECT_EQ(gained(), 40);
}

}  // namespace
