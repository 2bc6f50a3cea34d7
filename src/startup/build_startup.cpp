#include "startup/build_startup.h"

#include "player/persistency_loaded.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/loading/loading_art.h"
#include "startup/saving/persistency_manager.h"
#include "startup/saving/player_persistency_manager.h"
#include "startup/saving/resource_persistency_manager.h"
#include "startup/saving/retrocompatibility_manager.h"
#include "startup/scenes/game_modes.h"

namespace {

class TellOfLoadedState : public Component {
public:
    void Start() override {
        PersistencyManager::get()->OnAllDataLoaded.Add(*this, [] { onPersistencyLoaded->RaiseEmptyEvent(); });
    }
};

}  // namespace

void BuildPersistency(Object& root) {
    root.Add<OptimizedPersistenceManager>();
    root.Add<PersistencyManager>().persistentManagers = {root.Add<PlayerPersistencyManager>(),
                                                         root.Add<ResourcePersistencyManager>()};
    root.Add<TellOfLoadedState>();
    root.Add<RetrocompatibilityManager>();
    root.Add<DeleteDataIfUnretrocompatible>();
}

void BuildGameModes(Object& root) {
    root.Add<GlobalGameModeManager>().loadingScreen = BuildLoadingView(root);
}
