#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/drawing/camera.h"
#include "engine/frame.h"
#include "framework/game_speed.h"
#include "platform/preferences.h"
#include "platform/services/haptics.h"
#include "platform/services/stand_in.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/vibration_manager.h"

TEST(CameraShake, LastsByTheGamesSpeedAndNeverMovesTheCameraAway) {
    preferences::DeleteAll();
    SettingsPlayerSO settings;
    CameraShakeManager* shaker = nullptr;
    TarselTimeScaleManager* speed = nullptr;
    Object& camera = Create("camera", nullptr, [](Object& object) { object.Add<Camera>(); });
    camera.position = {1, 2, 0};
    Object& managers = Create("managers", nullptr, [&](Object& object) {
        shaker = &object.Add<CameraShakeManager>();
        shaker->SettingsPlayer = &settings;
        speed = &object.Add<TarselTimeScaleManager>();
    });
    const auto distance = [&] { return std::hypot(camera.position.x - 1, camera.position.y - 2); };
    const auto play = [&](int frames) {
        float farthest = 0;
        for (int i = 0; i < frames; ++i) {
            StepFrame(0.02f);
            farthest = std::max(farthest, distance());
        }
        return farthest;
    };

    shaker->ShakeCamera(0.5f, 2, 5);
    EXPECT_EQ(play(10), 0) << "shaking was never switched on";

    preferences::SetInt(settings.cameraShakeKey, 1);
    speed->SetTarselTimeScale(2);
    shaker->ShakeCamera(0.5f, 2, 5);
    EXPECT_GT(play(8), 0.2f);
    shaker->ShakeCamera(0.5f, 2, 5);  // replaces the first shake
    EXPECT_GT(play(8), 0.2f);
    play(8);
    EXPECT_EQ(distance(), 0) << "a quarter of a second at double speed";
    Destroy(managers);
    Destroy(camera);
    StepFrame(0);
}

TEST(Vibration, PulsesOfOneStrengthThatComeTogetherAreFeltAsOne) {
    Object& object = Create("haptics", nullptr, [](Object& object) { object.Add<VibrationManager>(); });
    const auto countPulses = [before = GetServiceNotes().size()] {
        return GetServiceNotes().size() - before;
    };
    VibrationManager::Light();
    VibrationManager::Light();
    VibrationManager::Medium();
    EXPECT_EQ(countPulses(), 2u);
    StepFrame(0.06f);
    VibrationManager::Light();
    EXPECT_EQ(countPulses(), 2u);
    StepFrame(0.06f);
    StepFrame(0.01f);
    VibrationManager::Light();
    EXPECT_EQ(countPulses(), 3u);
    Destroy(object);
    StepFrame(0);
}
