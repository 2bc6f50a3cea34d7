#include "records/liveops/double_speed.h"

#include "ads/ads_manager.h"
#include "engine/interface/controls.h"
#include "engine/interface/label.h"
#include "framework/game_speed.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "main_mode.h"
#include "platform/services/videos.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/shared.h"

namespace {

struct DoubleSpeedTest : MainModeTest {
    void SetUp() override {
        Object& kept = Create("Persistent managers", nullptr);
        kept.Add<TarselTimeScaleManager>();
        manager = &kept.Add<TimeAccelerationManager>();
        KeepAcrossScenes(kept);
        MainModeTest::SetUp();
        GetPlayerData()->maxGlobalLevelProgression.currentRound = 2;
        PlayOn(1);
    }
    static void Press() {
        EXPECT_EQ(PressControl("Double speed"), "");
        PlayOn(0.2);
    }

    static std::string ReadNotice() { return FindShown("Notices/Notice")->GetInChildren<Label>()->text; }

    TimeAccelerationManager* manager = nullptr;
};

TEST_F(DoubleSpeedTest, TheLessonsUseIsFree) {
    FunelUnitSO lesson;
    lesson.ID = "SpeedX2";
    GetLessonState().funnelState = true;
    GetLessonState().currentFunelModel = &lesson;
    Press();
    GetLessonState().funnelState = false;
    EXPECT_EQ(GetTarselTimeScale(), 2);
    EXPECT_EQ(Shared<TimeAccelerationInstance>().remainingUses, 6);
}

TEST_F(DoubleSpeedTest, WhileItIsSwitchedOffItStartsNoVideo) {
    Create("Videos", nullptr, BuildVideos);
    for (const bool isOn : {false, true}) {
        SetRemoteValues(isOn ? R"({"SpeedX2": true})" : R"({"SpeedX2": false})");
        Press();
        EXPECT_EQ(IsAdShowing(), isOn);
    }
    CloseVideoEarly();  // otherwise, the video would still be open in the next test
}

TEST_F(DoubleSpeedTest, BeforeItIsUnlockedItsButtonSaysWhenItWillBe) {
    Create("Videos", nullptr, BuildVideos);
    GetPlayerData()->maxGlobalLevelProgression.currentRound = 1;
    Press();
    EXPECT_EQ(ReadNotice(), "Unlock at <color=#BF9D27>Normal 2-1</color>");
    EXPECT_FALSE(IsAdShowing());
}

TEST_F(DoubleSpeedTest, WithoutUsesTheButtonSaysSo) {
    Shared<TimeAccelerationInstance>().remainingUses = 0;
    Press();
    EXPECT_EQ(ReadNotice(), "Uses ended. Come back tomorrow for more!");
    Create("Videos", nullptr, BuildVideos);
    manager->RequestUse();
    EXPECT_FALSE(IsAdShowing());
    EXPECT_EQ(GetTarselTimeScale(), 1);
}

TEST_F(DoubleSpeedTest, AUseGoesOnInTheNextModeAndEndsOnTime) {
    manager->AccelerateTime(590);
    PlayOn(4);
    LoadSceneAlone("MainGameplay");
    PlayOn(5.9);
    EXPECT_EQ(GetTarselTimeScale(), 2);
    PlayOn(0.2);
    EXPECT_EQ(GetTarselTimeScale(), 1);
}

TEST_F(DoubleSpeedTest, BoughtDuringAUseItNeverEnds) {
    manager->AccelerateTime(598);
    PlayOn(1);
    manager->ActivateAutoAcceleration();
    manager->StopAccelerating();
    PlayOn(3);
    EXPECT_EQ(GetTarselTimeScale(), 2);
}

TEST_F(DoubleSpeedTest, ALoadedSaveSetsTheSpeedAndTheRemoteSwitchSparesWhatWasBought) {
    const struct {
        bool isRunning, isBought;
        std::string remoteSwitch;
        float speed;
    } cases[] = {{true, false, "true", 2},
                 {false, false, "true", 1},
                 {true, false, "false", 1},
                 {false, true, "false", 2}};
    for (const auto& one : cases) {
        SetRemoteValues(R"({"SpeedX2": )" + one.remoteSwitch + "}");
        Shared<TimeAccelerationInstance>().timeAccelerating = one.isRunning;
        Shared<TimeAccelerationInstance>().permanentAcceleration = one.isBought;
        manager->GoOnAfterLoad();
        EXPECT_EQ(GetTarselTimeScale(), one.speed) << &one - cases;
    }
}

}  // namespace
