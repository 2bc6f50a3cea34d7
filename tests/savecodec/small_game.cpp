#include "small_game.h"

#include "engine/objects/scenes.h"
#include "framework/server_session.h"
#include "framework/variables_validation_manager.h"
#include "platform/preferences.h"
#include "records/player/player.h"
#include "savecodec/optimized_persistence_manager.h"

OptimizedPersistenceManager& StartSmallGame() {
    LoadContent("tests/savecodec/small_game");
    for (const char* id : {"easy", "hard"}) {
        // These difficulties have no rounds, which a content file would not allow.
        auto difficulty = std::make_unique<GlobalLevelDifficultySO>();
        difficulty->ID = id;
        AddAsset(std::move(difficulty));
    }
    FindAsset<PlayerGameplayDataSO>("new_player")->defaultDifficulty =
        FindAsset<GlobalLevelDifficultySO>("easy");
    GetServerSession().networkTime = *DateTime::From({2026, 3, 15, 14, 5, 9});
    GetServerSession().userID = "device-123456";
    preferences::SetInt("NoAds", 1);

    Object& managers = Create("Managers", nullptr);
    managers.Add<VariablesValidationManager>();
    auto& codec = managers.Add<OptimizedPersistenceManager>();
    codec.SetDefaultDataInstances();
    return codec;
}
