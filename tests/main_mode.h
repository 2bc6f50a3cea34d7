#pragma once

#include <gtest/gtest.h>

#include "engine/content/content.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scenes.h"
#include "onboarding/lessons/funel_manager.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "platform/services/remote_configuration.h"
#include "play_on.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "stats/owned_effects_manager.h"
#include "the_player.h"

// The main mode of a new player who has skipped all lessons, without saves and without a server.
struct MainModeTest : testing::Test {
    void SetUp() override {
        preferences::DeleteAll();
        SetScreenSize({1080, 1920});
        LoadContent("content");
        Fetch("settings/remote_configuration.json");
        Create("Totals", nullptr, [](Object& object) { object.Add<OwnedEffectsManager>(); });
        for (const char* scene : {"MainGameplay", "Landing", "BattlefieldGameplay"}) LoadScene(scene);
        PlayOn(0.02f);
        SkipAllLessons();
        PlayOn(0.48f);
    }
    void TearDown() override {
        EXPECT_EQ(CountLoggedErrors(), errorsBefore) << GetLastLoggedError();
        UnloadEverything();
    }

    // Takes the remote values from this file.
    static void Fetch(const std::string& shippedFile) {
        OpenRemoteConfiguration("", shippedFile);
        FetchRemoteConfiguration([](bool) { ActivateRemoteConfiguration([] {}); });
        PlayOn(3);
    }
    static void SetRemoteValues(const std::string& json) {
        const std::string file =
            testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
        ASSERT_TRUE(WriteFile(file, json));
        Fetch(file);
    }

    static void Forget(const char* lesson) {
        FindLessonRecord(FindAsset<FunelUnitSO>(lesson))->funelPassed = false;
    }
    static PlayerGameplayDataInstance& Player() { return *GetPlayerData(); }

    const int errorsBefore = CountLoggedErrors();
};
