#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/interface/build.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "play_on.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/show_total_power_action.h"
#include "stats/statistics_screen.h"
#include "the_player.h"

namespace {

int CountHands(const Object& object) {
    const auto* image = object.Get<Image>();
    int hands = image && image->picture == "icons/hand_up" && object.IsActive();
    for (const Object* child : object.GetChildren()) hands += CountHands(*child);
    return hands;
}

struct UpgradeTest : testing::Test {
    ResourcesManager* wallet = nullptr;
    Object* screen = nullptr;
    PlayerStatisticsUpgradeManager* shop = nullptr;
    PlayerGameplayDataInstance* player = nullptr;
    ResourceConfigurationSO* gold = nullptr;
    GlobalLevelDifficultySO normal;

    void SetUp() override {
        SetScreenSize({1080, 1920});
        LoadContent("content");
        player = BeginNewPlayer();
        player->maxGlobalLevelProgression.currentLevelDifficulty = &normal;
        gold = FindAsset<ResourceConfigurationSO>("gold");
        Create("Managers", nullptr, [&](Object& object) {
            wallet = &object.Add<ResourcesManager>();
            object.Add<OwnedEffectsManager>();
        });
        screen = &CreateScreen("Statistics");
        shop = screen->Get<PlayerStatisticsUpgradeManager>();
        PlayOn(0.1f);
    }
    void TearDown() override {
        UnloadEverything();
        StepFrame(0);
    }
    StatisticInstance& Get(const char* id) { return *player->GetStatistic(FindAsset<StatisticSO>(id)); }
    IdleNumber Gold() const { return wallet->GetResourceAmount<IdleNumber>(gold); }
    static Vec2 FindMiddle(const char* control) {
        return FindControl(control)->Get<Box>()->GetScreenArea().Center();
    }
    // At each tap, the thumb slides this far. By default, it taps ten times a second.
    static void Drum(Vec2 place, int taps, Vec2 slide = {}, int framesPerTap = 3) {
        for (; taps > 0; --taps) {
            for (int frame = 0; frame < framesPerTap; ++frame) {
                const float part = static_cast<float>(frame) / static_cast<float>(framesPerTap);
                SendTouch(0, frame ? TouchPhase::Moved : TouchPhase::Down, place + slide * part);
                StepFrame(1 / 60.0f);
            }
            SendTouch(0, TouchPhase::Up, place + slide);
            PlayOn(0.05f);
        }
    }
    static bool IsWritten(const std::string& text) {
        return std::ranges::any_of(FindAll<Label>(), [&](const Label* label) { return label->text == text; });
    }
};

TEST_F(UpgradeTest, ChargesThePriceThatIsShown) {
    StatisticInstance& attack = Get("attack");
    IdleNumber shown;  // whole gold, while the price itself is not a whole number
    ASSERT_TRUE(shown.ReadText(attack.CurrentCost.specificationNumberIdleNumber.ToString()));
    wallet->AddResource(gold, shown);
    shop->UpgradeStatistic(attack);
    EXPECT_EQ(attack.level, 2);
    EXPECT_EQ(Gold().value, 0);
    shop->UpgradeStatistic(attack);  // too expensive
    EXPECT_EQ(attack.level, 2);

    attack.Setup(attack.GetModel()->maxLevel);
    wallet->AddResource(gold, attack.CurrentCost.specificationNumberIdleNumber * Big(2));
    const IdleNumber before = Gold();
    shop->UpgradeStatistic(attack);
    EXPECT_EQ(attack.level, attack.GetModel()->maxLevel);
    EXPECT_EQ(Gold().CompareTo(before), 0);
}

TEST_F(UpgradeTest, OpensAStatisticWhenItsTimeHasCome) {
    wallet->AddResource(gold, IdleNumber{1, 3});
    StatisticInstance& attack = Get("attack");
    StatisticInstance& speed = Get("attack_speed");
    while (attack.level < 19) shop->UpgradeStatistic(attack);
    EXPECT_TRUE(speed.locked);
    EXPECT_TRUE(IsWritten("Unlock at <color=#BF9D27>Attack Lv 20</color>"));
    EXPECT_EQ(FindShown("Attack Speed upgrade"), nullptr);
    shop->UpgradeStatistic(speed);
    EXPECT_EQ(speed.level, 1);
    shop->UpgradeStatistic(attack);
    EXPECT_FALSE(speed.locked);
    EXPECT_NE(FindShown("Attack Speed upgrade"), nullptr);
}

TEST_F(UpgradeTest, AHeldButtonBuysFasterAndFasterUntilTheMoneyIsGone) {
    auto& timing = Shared<UpgradePressingTimingRulesSO>();
    timing.originalDelaySeconds = 0.5f;
    timing.diminishingDelayFactor = 0.125f;
    timing.minimumDelaySeconds = 0.25f;
    wallet->AddResource(gold, IdleNumber{1, 3});
    StepFrame(0.01f);
    std::vector<float> times;
    float now = 0;
    shop->OnUpgradedStatistic.Add(*shop, [&](StatisticInstance*) { times.push_back(now); });

    const Object* button = FindControl("Attack upgrade");
    ASSERT_NE(button, nullptr);
    const Vec2 middle = button->Get<Box>()->GetScreenArea().Center();
    SendTouch(0, TouchPhase::Down, middle);
    for (; now < 1.55f; now += 0.01f) StepFrame(0.01f);
    const std::vector<float> wanted = {0, 0.5f, 0.875f, 1.125f, 1.375f};
    ASSERT_EQ(times.size(), wanted.size());
    for (std::size_t i = 0; i < wanted.size(); ++i) EXPECT_NEAR(times[i], wanted[i], 0.06f);

    auto& gui = *screen->GetInChildren<PlayerStatisticsUpgradeGUI>();
    EXPECT_TRUE(gui.notEnoughMoneyPanelAvailable);
    wallet->ClearResources();
    PlayOn(0.5f);
    EXPECT_FALSE(gui.notEnoughMoneyPanelAvailable);
    EXPECT_EQ(times.size(), wanted.size());
    SendTouch(0, TouchPhase::Up, middle);
    PlayOn(2);
    EXPECT_TRUE(gui.notEnoughMoneyPanelAvailable);
}

TEST_F(UpgradeTest, AHeldButtonRestsAtTheLastLevel) {
    StatisticInstance& attack = Get("attack");
    attack.Setup(attack.GetModel()->maxLevel - 1);
    wallet->AddResource(gold, attack.CurrentCost.specificationNumberIdleNumber);
    StepFrame(0.01f);
    const Vec2 middle = FindControl("Attack upgrade")->Get<Box>()->GetScreenArea().Center();
    SendTouch(0, TouchPhase::Down, middle);
    PlayOn(2);
    EXPECT_EQ(attack.level, attack.GetModel()->maxLevel);
    EXPECT_EQ(Gold().value, 0);
    // There is nothing left to buy, so there is no notice about missing gold.
    EXPECT_TRUE(screen->GetInChildren<PlayerStatisticsUpgradeGUI>()->notEnoughMoneyPanelAvailable);
    SendTouch(0, TouchPhase::Up, middle);
}

TEST_F(UpgradeTest, AThumbThatDrumsPastTheLastLevelBuysNothingElse) {
    StatisticInstance& attack = Get("attack");
    attack.Setup(attack.GetModel()->maxLevel - 1);
    wallet->AddResource(gold, attack.CurrentCost.specificationNumberIdleNumber * Big(2));
    StepFrame(0.01f);
    const Vec2 first = FindMiddle("Attack upgrade"), second = FindMiddle("HP upgrade");
    Drum(first, 15);
    EXPECT_EQ(attack.level, attack.GetModel()->maxLevel);
    EXPECT_EQ(Get("health").level, 1);

    PlayOn(2);  // the thumb moves on to the next row, which is still in its place
    Drum(second, 1);
    EXPECT_EQ(Get("health").level, 2);
    PlayOn(10);
    EXPECT_EQ(FindMiddle("HP upgrade"), first) << "the full row has sunk, without any change of the gold";
}

TEST_F(UpgradeTest, AThumbThatSlidesWhileItDrumsBuysALevelWithEachTap) {
    wallet->AddResource(gold, IdleNumber{1, 5});
    PlayOn(1);
    const Vec2 place = FindMiddle("HP upgrade");
    Drum(place, 20, {10, -30});
    Drum(place, 10, {10, -40}, 12);  // a slow thumb
    EXPECT_EQ(Get("health").level, 31);
    EXPECT_EQ(FindMiddle("HP upgrade"), place);

    Drum(place, 1, {0, -90}, 40);
    PlayOn(1);
    EXPECT_LT(FindMiddle("HP upgrade").y, place.y) << "a slow drag that begins on a button scrolls the list";
    EXPECT_GT(FindMiddle("HP upgrade").y, place.y - 90) << "but no further than the finger went";

    PlayOn(1);
    Drum(place, 1, {0, -200});
    EXPECT_LT(FindMiddle("HP upgrade").y, place.y - 50) << "a flick that begins on a button scrolls the list";
}

TEST_F(UpgradeTest, AHeldThumbThatRollsAsItLandsGoesOnBuying) {
    wallet->AddResource(gold, IdleNumber{1, 5});
    PlayOn(1);
    const Vec2 place = FindMiddle("HP upgrade");
    SendTouch(0, TouchPhase::Down, place);
    for (int frame = 0; frame < 120; ++frame) {
        StepFrame(1 / 60.0f);
        SendTouch(0, TouchPhase::Moved,
                  place - Vec2{0, 30.0f + static_cast<float>(frame % 2)});  // it trembles
    }
    SendTouch(0, TouchPhase::Up, place);
    EXPECT_GT(Get("health").level, 10);
}

TEST_F(UpgradeTest, AThumbBetweenTwoButtonsPressesTheNearerOne) {
    wallet->AddResource(gold, IdleNumber{1, 3});
    PlayOn(1);
    const Vec2 first = FindMiddle("Attack upgrade"), second = FindMiddle("HP upgrade");
    Drum(first + (second - first) * 0.48f, 1);
    EXPECT_EQ(Get("attack").level, 2);
    PlayOn(1);
    Drum(first + (second - first) * 0.52f, 1);
    EXPECT_EQ(Get("health").level, 2);
}

TEST_F(UpgradeTest, AGainOfPowerIsShownAsOneAndALossAsOneOnEitherTab) {
    BuildTotalPowerPopup();
    PlayOn(2);
    const auto findArrow = [&](int level) {
        Get("attack").Setup(level);
        OnRecalculateTotalPower().Raise();
        PlayOn(0.7f);
        for (const Image* image : FindAll<Image>()) {
            if (image->picture.starts_with("icons/arrow")) return image->picture;
        }
        return std::string();
    };
    EXPECT_EQ(findArrow(30), "icons/arrow");
    EXPECT_EQ(findArrow(10), "icons/arrow_down");
    screen->GetInChildren<PlayerStatisticsUpgradeGUI>()->SetSwapPanels(false);
    PlayOn(2);
    EXPECT_EQ(findArrow(10), "");
    EXPECT_EQ(findArrow(50), "icons/arrow");
}

TEST_F(UpgradeTest, HandsPointWhereTheLessonsWantAndAtWhatIsOutOfSight) {
    auto& gui = *screen->GetInChildren<PlayerStatisticsUpgradeGUI>();
    PlayerStatisticUpgradePanel& attack = *gui.FindPanel(FindAsset<StatisticSO>("attack"));
    wallet->AddResource(gold, IdleNumber{10, 0});
    EXPECT_EQ(CountHands(*screen), 0);
    attack.SetHelper(true);
    shop->UpgradeStatistic(Get("attack"));
    EXPECT_EQ(CountHands(*screen), 1);
    attack.SetHelper(false);

    gui.SetScrollHelper(FindAsset<StatisticSO>("advanced_attack"));
    EXPECT_EQ(CountHands(*screen), 1);
    gui.SetVisibleHands(false);
    gui.SetSwapPanels(true);
    EXPECT_EQ(CountHands(*screen), 0);
    gui.SetVisibleHands(true);
    gui.SetScrollHelper(FindAsset<StatisticSO>("attack"));
    EXPECT_EQ(CountHands(*screen), 0);
}

}  // namespace
