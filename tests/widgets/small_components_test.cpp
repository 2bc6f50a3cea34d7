#include "widgets/small_components.h"

#include <gtest/gtest.h>

#include "engine/drawing/particle_system.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "platform/device.h"
#include "play_on.h"
#include "widgets/badge_pulse.h"
#include "widgets/unused/aspect_ratio_camera_controller.h"
#include "widgets/unused/item_3d_viewer.h"
#include "widgets/unused/more_components.h"
#include "widgets/unused/resource_displays.h"
#include "widgets/unused/rotation_camera.h"
#include "widgets/unused/simple_button.h"
#include "widgets/unused/travelers.h"

namespace {

class SmallComponentsTest : public testing::Test {
protected:
    void SetUp() override {
        SetScreenSize({1080, 1920});
        canvas = &CreateCanvas("Canvas", 11);
    }
    void TearDown() override {
        TheDevice().isHandheld = false;
        UnloadEverything();
    }

    Object* canvas = nullptr;
};

TEST_F(SmallComponentsTest, EffectsFollowTheGamesSpeed) {
    Create("Speed", nullptr).Add<TarselTimeScaleManager>().SetTarselTimeScale(2);
    const Ref<Object> effect = Create("Effect", nullptr, [](Object& object) {
        object.Add<VFXTimeScale>();
        object.Add<ParticleSystem>();
        object.Add<TTL>();
    });
    EXPECT_EQ(effect->Get<ParticleSystem>()->playSpeed, 2);
    PlayOn(1.4);
    EXPECT_TRUE(effect);
    PlayOn(0.2);
    EXPECT_FALSE(effect);
}

TEST_F(SmallComponentsTest, TheBeatOfBadgesRestartsAtZero) {
    auto& beat = Create("Beat", nullptr).Add<AnimationSyncManager>();
    beat.globalAnimationProgress = 0;
    for (const float progress : {0.4f, 0.8f, 0.0f, 0.4f}) {
        StepFrame(0.4f);
        EXPECT_FLOAT_EQ(beat.GetGlobalAnimationProgress(), progress);
    }
}

TEST_F(SmallComponentsTest, BadgesPulseEquallyFastAtEveryFrameRate) {
    auto& beat = Create("Beat", nullptr).Add<AnimationSyncManager>();
    for (const int frames : {30, 60, 144, 240}) {
        beat.globalAnimationProgress = 0;
        PlayOn(0.5, 1.0f / static_cast<float>(frames));
        EXPECT_NEAR(beat.GetGlobalAnimationProgress(), 0.5f, 0.05f) << frames;
    }
}

TEST_F(SmallComponentsTest, TheCameraFitsTheShapeOfTheScreen) {
    Camera& camera = Create("Camera", nullptr).Add<Camera>();
    camera.GetObject().position = {3, 0, 0};
    TheDevice().isHandheld = true;
    SetScreenSize({1200, 1920});
    auto& fit = camera.GetObject().Add<AspectRatioCameraController>();
    EXPECT_EQ(camera.height, 32) << "a wide handheld";

    fit.minAspectRatio = 1.5f;
    fit.maxAspectRatio = 2;
    fit.minY = -1;
    fit.maxY = 1;
    struct Row {
        float screenHeight, seenHeight, y;
    };
    for (const Row row : {Row{1000, 10, -1}, Row{1750, 11, 0}, Row{3000, 12, 1}}) {
        SetScreenSize({1000, row.screenHeight});
        fit.SetAspectRatioGameplay();
        EXPECT_NEAR(camera.height, row.seenHeight, 0.01f) << row.screenHeight;
        EXPECT_NEAR(camera.GetObject().position.y, row.y, 0.01f) << row.screenHeight;
        EXPECT_EQ(camera.GetObject().position.x, 3);
    }
}

TEST_F(SmallComponentsTest, AHeldModelGrowsAndTurnsAndComesBackByItself) {
    auto& viewer = AddBox(*canvas, Center(300, 300)).GetObject().Add<Item3DViewer>();
    viewer.FingerDown(0, {500, 900});
    viewer.FingerDragged(0, {620, 700});
    PlayOn(1);
    EXPECT_EQ(viewer.eulerRotation.y, -60);
    EXPECT_NEAR(viewer.GetObject().scale.y, 1.3f, 0.01f);

    viewer.FingerUp(0, {620, 700});
    viewer.DeactivateBehaviour();
    viewer.FingerDown(0, {500, 900});
    viewer.FingerDragged(0, {620, 700});
    PlayOn(2);
    EXPECT_NEAR(viewer.GetObject().scale.x, 1, 0.01f);
}

TEST_F(SmallComponentsTest, ALookAroundStopsAtItsEndsAndComesBackFromBeyond) {
    auto& camera = AddBox(*canvas, Center(300, 300)).GetObject().Add<rotationCamera>();
    camera.eulerRotation = {90, 20, 0};
    PlayOn(0.1);
    camera.FingerDown(0, {500, 900});
    for (const auto& [point, x, y] : {std::tuple(Vec2{530, 950}, 50, 90),
                                      {{530, 920}, 50, 60},
                                      {{530, 850}, 50, -10},
                                      {{530, 800}, 50, -10},
                                      {{500, 805}, 20, -5}}) {
        camera.FingerDragged(0, point);
        PlayOn(0.1);
        EXPECT_EQ(std::tuple(camera.eulerRotation.y, camera.eulerRotation.x), std::tuple(x, y));
    }
}

TEST_F(SmallComponentsTest, OnlyAWideHandheldIsATablet) {
    const struct {
        bool isHandheld;
        Vec2 pixels, units;
    } rows[] = {{true, {1080, 1920}, {1080, 1920}},
                {true, {1440, 1920}, {1590, 2120}},
                {false, {1440, 1920}, {1440, 1920}}};
    for (const auto& [isHandheld, pixels, units] : rows) {
        TheDevice().isHandheld = isHandheld;
        EXPECT_EQ(FindScreenSize(pixels), units);
    }
}

TEST_F(SmallComponentsTest, ALockedButtonIgnoresTapsAndABadgeMayShowZero) {
    ISimpleButton* simple = nullptr;
    CreateTogether([&] {
        Button& button = AddBareButton(*canvas, "Button", Fill());
        Label& count = AddLabel(button, Center(60, 60), "");
        simple = &button.GetObject().Add<ISimpleButton>();
        simple->button = &button;
        simple->notificationText = &count;
        simple->notificationContainer = &count.GetObject();
    });
    int clicks = 0;
    simple->OnButtonClickedEvent.Add(*simple, [&] { ++clicks; });
    for (const auto change : {&ISimpleButton::SetLocked, &ISimpleButton::SetUnlocked}) {
        (simple->*change)();
        PlayOn(0.1);
        SendTap({540, 960});
        PlayOn(0.5);
    }
    EXPECT_EQ(clicks, 1);

    simple->HideNotification();
    EXPECT_FALSE(simple->notificationContainer->IsActive());
    simple->SetupNotification(0);
    EXPECT_TRUE(simple->notificationContainer->IsActive());
    EXPECT_EQ(simple->notificationText->text, "0");
}

TEST_F(SmallComponentsTest, ASecondAmountTakesThePlaceOfTheOneThatFades) {
    auto& indicator = canvas->Add<TravelersAmountIndicator>();
    indicator.origin = &AddBox(*canvas, At(100, 1000, 10, 10)).GetObject();
    indicator.target = &AddBox(*canvas, At(100, 100, 10, 10)).GetObject();
    indicator.amountText = &AddLabel(*canvas, Center(200, 60), "");
    Object& label = *(indicator.amountElement = &indicator.amountText->GetObject());
    indicator.amountElementCanvasGroup = &label.Add<Group>();
    PlayOn(0.1);

    indicator.ShowAmountIndicator(25);
    PlayOn(0.5);
    indicator.ShowAmountIndicator(7);
    EXPECT_NEAR(label.GetWorldPosition().y, indicator.origin->GetWorldPosition().y, 1);
    PlayOn(0.25);
    EXPECT_EQ(indicator.amountText->text, "+7");
    EXPECT_EQ(indicator.amountElementCanvasGroup->alpha, 1);
    PlayOn(0.5);
    EXPECT_NEAR(label.GetWorldPosition().y, indicator.target->GetWorldPosition().y, 1);
    EXPECT_FALSE(label.IsActive());
}

}  // namespace
