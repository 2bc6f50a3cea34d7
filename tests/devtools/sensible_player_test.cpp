#include <gtest/gtest.h>

#include "devtools/play/script/conditions.h"
#include "devtools/play/script/play_script.h"
#include "engine/frame.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "stats/owned_effects_manager.h"
#include "the_player.h"

namespace {

TEST(SensiblePlayer, SpendsOnDamageFirstAndDoesNotForgetHisHealth) {
    LoadContent("content");
    GlobalLevelDifficultySO normal;
    BeginNewPlayer();
    GetPlayerData()->maxGlobalLevelProgression.currentLevelDifficulty = &normal;
    Create("Managers", nullptr, [](Object& object) {
        object.Add<ResourcesManager>().AddResource(FindAsset<ResourceConfigurationSO>("gold"),
                                                   IdleNumber{2, 1});
        object.Add<OwnedEffectsManager>();
    });
    CreateScreen("Statistics");
    StepFrame(0.02f);
    for (int i = 0; i < 100; ++i) {
        ASSERT_EQ(PlayLine("buy", {.playFrame = [](float seconds) { StepFrame(seconds); }}), "");
    }
    auto read = [](const char* name, const char* what = "") {
        return std::get<double>(ReadGame({name, what}).value_or(-1.0));
    };
    EXPECT_GT(read("level", "Attack"), 20);
    EXPECT_GT(read("level", "HP"), 10);
    EXPECT_GT(read("level", "Attack Speed"), 1);  // was unlocked on the way
    EXPECT_LT(read("gold"), 1000);
    UnloadEverything();
    StepFrame(0);
}

using SensiblePlayerInTheGame = MainModeTest;

TEST_F(SensiblePlayerInTheGame, WaitsForTheMainModesWallet) {
    for (const char* scene : {"MainGameplay", "Landing", "BattlefieldGameplay"}) UnloadScene(scene);
    PlayOn(0.1);
    const SceneHandle mainMode = LoadSceneHeld("MainGameplay");
    int frames = 0;
    const auto playFrame = [&](float seconds) {
        if (++frames == 100) mainMode->held = false;
        StepFrame(seconds);
    };
    EXPECT_EQ(PlayLine("play 3", {.playFrame = playFrame}), "");
}

}  // namespace
