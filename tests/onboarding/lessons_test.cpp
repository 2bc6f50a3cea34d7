#include <algorithm>

#include "engine/interface/controls.h"
#include "engine/interface/touch.h"
#include "engine/screen.h"
#include "framework/game_speed.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "main_mode.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "onboarding/lessons/pointing_hand.h"
#include "platform/preferences.h"
#include "platform/services/analytics.h"
#include "platform/services/stand_in.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/quests.h"
#include "records/player/player_cards.h"
#include "records/player/resource_kinds.h"
#include "records/preference_names.h"
#include "startup/settings/settings_manager.h"
#include "widgets/simple_panel.h"

namespace {

struct LessonsTest : MainModeTest {
    static FunelManager& Runner() { return *Singleton<FunelManager>::get(); }
    static bool IsPassed(const char* lesson) { return HasPassed(FindAsset<FunelUnitSO>(lesson)); }
    static std::string Running() { return IsLessonRunning() ? GetLessonState().currentFunelModel->ID : ""; }

    static void Teach(std::initializer_list<const char*> lessons) {
        for (const char* lesson : lessons) Forget(lesson);
        Runner().CheckFunelsToShow();
    }
    // Presses the controls that the lesson asks for, until it asks for this one.
    static void FollowTo(const std::string& control) {
        for (int look = 0; look < 100 && Runner().awaitedControl != control; ++look) {
            if (!Runner().awaitedControl.empty()) PressControl(Runner().awaitedControl);
            PlayOn(0.2f);
        }
        ASSERT_EQ(Runner().awaitedControl, control);
    }
    static void GoToMission(int number) {
        for (const auto& quest : Player().questConfiguration.instances)
            quest->IsCompleted = quest->IsClaimed = quest->questIndex < number;
        Singleton<GameplayQuestsManager>::get()->SetupCurrentQuest();
    }

    static void BeginAttackLesson() {
        AddResource({kinds::gold, Big(60)});
        GoToMission(3);
        Teach({"FirstATKImproves"});
        FollowTo("Attack upgrade");
    }
};

TEST_F(LessonsTest, EveryLessonButTheComicHasItsScript) {
    for (const FunelUnitSO* lesson : AllAssets<FunelUnitSO>())
        EXPECT_EQ(RegisteredLessons::HasScript(*lesson), lesson->ID != "Comic") << lesson->ID;
}

TEST_F(LessonsTest, TheEarlierOfTwoComesFirstAndHandsOverAtOnce) {
    StartAnalytics();
    Reach(2, 5);
    OpenScreen("Inventory");
    Singleton<SettingsManager>::get()->ShowConsentPanel();
    PlayOn(0.1f);
    ASSERT_TRUE(FindControl("Terms/Accept"));
    Teach({"DungeonBossRush", "SpeedX2"});
    EXPECT_EQ(Running(), "SpeedX2");
    EXPECT_FALSE(IsScreenOpen("Inventory"));
    PlayOn(1);
    EXPECT_FALSE(FindShown("Terms") || FindShown("Your choice"));
    EXPECT_TRUE(std::ranges::any_of(GetServiceNotes(), [](const std::string& note) {
        return note.find("FUNNEL:009_SPEED_X2") != std::string::npos;
    }));

    Runner().currentFunel->Finish();
    EXPECT_TRUE(IsPassed("SpeedX2"));
    EXPECT_EQ(Running(), "DungeonBossRush");
}

TEST_F(LessonsTest, ALessonWithNothingToShowClosesNoWindow) {
    Reach(4, 1);
    OpenScreen("Inventory");
    Teach({"Skill3", "Skill4", "Skill5"});
    EXPECT_TRUE(IsPassed("Skill3") && IsPassed("Skill4"));
    EXPECT_FALSE(IsPassed("Skill5"));
    EXPECT_TRUE(IsScreenOpen("Inventory"));
}

TEST_F(LessonsTest, ALessonGivesItsSkillsEvenIfItHasNothingToShow) {
    GoToMission(11);
    Teach({"SummonSkills"});
    ASSERT_EQ(Running(), "") << "the lesson waits for the gems of the mission";
    GetCurrentQuest()->IsCompleted = true;
    for (int time = 0; time < 2; ++time) {
        Teach({"SummonSkills"});
        EXPECT_TRUE(IsPassed("SummonSkills"));
        for (const char* skill : {"skill_molotov", "skill_sniper", "skill_bomb"})
            EXPECT_EQ(FindPlayerCard(FindAsset<SkillSO>(skill))->Level->currentAmount, 1) << skill;
    }
}

TEST_F(LessonsTest, ThePackAfterTheMineLessonWaitsUntilNoLessonFollows) {
    Reach(2, 6);
    AddResource({kinds::shards, 5});
    Forget("UpgradeCharacter");
    Teach({"Mine"});
    ASSERT_EQ(Running(), "Mine");
    Runner().currentFunel->Finish();
    ASSERT_EQ(Running(), "UpgradeCharacter");
    PlayOn(1);
    EXPECT_FALSE(IsScreenOpen("Promotion"));
    Runner().currentFunel->Finish();
    PlayOn(0.1f);
    EXPECT_TRUE(IsScreenOpen("Promotion"));
}

TEST_F(LessonsTest, WhileACaptainTalksTheScreenIsAsBrightAsBefore) {
    // Measures the buttons at the bottom of the screen, which the captain never covers.
    const auto measureBrightness = [] {
        const Bitmap picture = TakePicture(GetScreenSize(), 0.1f);
        double sum = 0;
        for (int y = 178; y < 192; ++y) {
            for (int x = 0; x < 108; ++x) sum += picture.Row(y)[x] >> 8 & 255;
        }
        return sum;
    };
    Reach(3, 6);
    for (const char* lesson : {"Mine", "EquipCompanion2"}) {
        const double before = measureBrightness();
        Teach({lesson});
        FollowTo("Dialogue/Next");
        PlayOn(1);
        EXPECT_GT(measureBrightness(), 0.9 * before) << lesson;
        Runner().currentFunel->Finish();
        PlayOn(1);
        CloseAllScreens();
        PlayOn(1);
    }
}

TEST_F(LessonsTest, AFeatureThatIsSwitchedOffIsNotTaught) {
    SetRemoteValues(R"({"MetaUITab": true, "Mine": false})");
    Reach(4, 6);
    Teach({"Mine"});
    EXPECT_EQ(Running(), "");
    EXPECT_FALSE(IsPassed("Mine"));
}

TEST_F(LessonsTest, WhatALessonNeedsIsToppedUp) {
    const std::tuple<const char*, ResourceConfigurationSO*, int> cases[] = {
        {"Mine", kinds::pickaxes, 60},
        {"SpecialOps", kinds::energy, 5},
        {"DungeonBossRush", kinds::bossKeys, 2},
        {"DungeonGoldRush", kinds::goldKeys, 2},
        {"DungeonZombieKing", kinds::kingKeys, 2}};
    for (const auto& [lesson, kind, needed] : cases) {
        for (const int had : {1, needed + 1}) {
            SubstractResources(GetOwned(kind));
            AddResource({kind, had});
            Forget(lesson);
            auto& script = *Runner().FindLesson(FindAsset<FunelUnitSO>(lesson));
            script.StartFunel();
            PlayOn(0.2f);
            EXPECT_EQ(GetOwned(kind).amountInteger, std::max(had, needed)) << lesson;
            script.Finish();
        }
    }
}

TEST_F(LessonsTest, OnlyTheFramedControlIsTouchedAndItWaitsAsLongAsItTakes) {
    BeginAttackLesson();
    PlayOn(60);
    EXPECT_FALSE(IsGameRunning());
    EXPECT_EQ(FindObstacle("Attack upgrade"), "");
    EXPECT_NE(FindObstacle("HP upgrade"), "");
    EXPECT_NE(FindObstacle("Tabs/Hero"), "");
}

TEST_F(LessonsTest, ATapBesideTheBoxWritesTheLineOutAndTheNextGoesOn) {
    const auto tapBeside = [] {
        SendTap(FindControl("Tabs/Hero")->Get<Box>()->GetScreenArea().Center());
        PlayOn(0.1f);
    };
    Reach(4, 6);
    Teach({"Mine"});
    FollowTo("Dialogue/Next");
    tapBeside();
    EXPECT_TRUE(FindShown("Dialogue/Line")->Get<Label>()->text.ends_with("for it."));
    for (int tap = 0; tap < 10; ++tap) tapBeside();
    EXPECT_EQ(Runner().stepsTaken, 0) << "the taps of a drumming finger do not close a line";
    PlayOn(0.5f);
    tapBeside();
    EXPECT_EQ(Runner().stepsTaken, 1);
    EXPECT_FALSE(IsScreenOpen("Hero"));
}

TEST_F(LessonsTest, AControlThatIsGoneEndsTheLesson) {
    BeginAttackLesson();
    FindControl("Attack upgrade")->SetActive(false);
    PlayOn(6);
    EXPECT_TRUE(IsPassed("FirstATKImproves"));
    EXPECT_TRUE(IsGameRunning());
    EXPECT_EQ(FindObstacle("Tabs/Hero"), "");
}

TEST_F(LessonsTest, AControlThatIsTooExpensiveEndsTheLesson) {
    BeginAttackLesson();
    SubstractResources(GetOwned(kinds::gold));
    PressControl("Attack upgrade");
    PlayOn(6);
    EXPECT_TRUE(IsPassed("FirstATKImproves"));
    EXPECT_TRUE(IsGameRunning());
}

TEST_F(LessonsTest, AWindowThatComesBetweenIsClosed) {
    BeginAttackLesson();
    OpenScreen("Special Ops");
    PlayOn(4);
    EXPECT_EQ(Runner().awaitedControl, "Attack upgrade");
    EXPECT_EQ(FindObstacle("Attack upgrade"), "");
}

TEST_F(LessonsTest, TheSeasonPassLessonEndsHoweverItsOfferIsClosed) {
    Forget("SeasonPass");
    Runner().FindLesson(FindAsset<FunelUnitSO>("SeasonPass"))->StartFunel();
    PlayOn(1);
    ASSERT_TRUE(IsScreenOpen("Promotion"));
    CloseAllScreens();
    PlayOn(0.1f);
    EXPECT_TRUE(IsPassed("SeasonPass"));
}

TEST_F(LessonsTest, AHandPointsAtTheFinishedMissionUntilTheThirtieth) {
    const PointingHand& hand = *FindShown("Mission hand")->Get<PointingHand>();
    for (const auto& [mission, isPointedAt] : {std::pair(4, true), {29, true}, {30, false}}) {
        GoToMission(mission);
        PlayOn(0.5f);
        EXPECT_FALSE(hand.IsPointing()) << mission;
        GetCurrentQuest()->IsCompleted = true;
        PlayOn(0.3f);
        EXPECT_EQ(hand.IsPointing(), isPointedAt) << mission;
    }

    GoToMission(4);
    GetCurrentQuest()->IsCompleted = true;
    SetRemoteValues(R"({"GameplayQuests": false})");
    PlayOn(0.5f);
    EXPECT_FALSE(hand.IsPointing()) << "the mission cannot be claimed now";
}

TEST_F(LessonsTest, AHandPointsAtUpgradeAllUntilItHasBeenUsed) {
    const PointingHand& hand = *FindShown("Upgrade hand")->Get<PointingHand>();
    GoToMission(4);
    for (const bool canUpgrade : {false, true}) {
        preferences::Delete(preferences::hasUpgradedAllGear);
        if (canUpgrade) Player().AddCard(FindShopSection("gear")->Summon(SummonKind::Big));
        OpenScreen("Gear", "weapon");
        PlayOn(1);
        EXPECT_TRUE(hand.IsPointing());
        EXPECT_EQ(PressControl("Gear/Upgrade all"), "");
        PlayOn(1);
        CloseAllScreens();
        Player().AddCard(FindShopSection("gear")->Summon(SummonKind::Big));
        OpenScreen("Gear", "weapon");
        PlayOn(1);
        EXPECT_EQ(FindObstacle("Gear/Upgrade all"), "");
        EXPECT_FALSE(hand.IsPointing());
        CloseAllScreens();
    }
}

}  // namespace
