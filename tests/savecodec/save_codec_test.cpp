#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/variables_validation_manager.h"
#include "records/player.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "savecodec/optimized_persistence_manager.h"
#include "stats/door.h"

namespace {

struct SaveCodec : testing::Test {
    OptimizedPersistenceManager* codec = nullptr;

    void SetUp() override {
        LoadContent("content");
        Create("Managers", nullptr, [&](Object& object) {
            object.Add<VariablesValidationManager>();
            object.Add<OwnedEffectsManager>();
            codec = &object.Add<OptimizedPersistenceManager>();
        });
        StepFrame(0);
    }
    void TearDown() override {
        UnloadEverything();
        StepFrame(0);
    }
};

TEST_F(SaveCodec, ANewPlayerComesBackAsHeWas) {
    codec->SetDefaultDataInstances();
    GetPlayerData()->Statistics[0]->Setup(7);
    const std::string text = codec->GeneratePersistanceSaveDataString();
    codec->SetDefaultDataInstances();
    EXPECT_EQ(GetPlayerData()->Statistics[0]->level, 1);
    codec->SetDataInstances(text);
    EXPECT_EQ(GetPlayerData()->Statistics[0]->level, 7);
    EXPECT_EQ(codec->GeneratePersistanceSaveDataString(), text);
    EXPECT_EQ(SaveGroups(text).count, saveGroupCount);
}

}  // namespace
