// The managers that live from one pass through the loading screen to the next, whatever scenes come and go.

#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/event_channels.h"
#include "framework/remote_config_manager.h"
#include "framework/variables_validation_manager.h"
#include "savecodec/door.h"
#include "startup/door.h"
#include "stats/door.h"
#include "widgets/fader_controller.h"
#include "widgets/feature_time_tracker.h"

namespace {

// Whoever shows the player's state hears of every load by this channel.
class TellOfLoadedState : public Component {
public:
    void Start() override {
        PersistencyManager::get()->OnAllDataLoaded.Add(
            *this, [] { FindAsset<EmptyEventSO>("onPersistencyLoaded")->RaiseEmptyEvent(); });
    }
};

void BuildPersistentManagers(Object& root) {
    root.Add<PersistentManagersLoader>();
    root.Add<VariablesValidationManager>();
    root.Add<RemoteConfigManager>();
    root.Add<ClientServerConnection>();
    root.Add<ServerErrorManager>();
    root.Add<OptimizedPersistenceManager>();
    root.Add<PersistencyManager>().persistentManagers = {root.Add<PlayerPersistencyManager>(),
                                                         root.Add<ResourcePersistencyManager>()};
    root.Add<TellOfLoadedState>();
    root.Add<RetrocompatibilityManager>();
    root.Add<DeleteDataIfUnretrocompatible>();
    root.Add<TarselFeatureTimeTrackerManager>();
    root.Add<OwnedEffectsManager>();  // a new player's first save tells his power
    root.Add<ScenesManager>();
    root.Add<GlobalGameModeManager>().loadingScreen = BuildLoadingView(root);
    root.Add<AttributionStartupScript>();
    root.Add<PushMessagingManager>();
    root.Add<SocialSdkManager>();
    root.Add<PerformanceTelemetryManager>();
    root.Add<ConnectionLossReporterManager>();
    CreateFader().SetParent(&root);
    for (const char* screen : {"Server error", "Video"}) CreateScreen(screen).SetParent(&root);
}

const RegisteredScene persistentManagers("PersistentManagersLoader", [] {
    Create("Persistent managers", nullptr, BuildPersistentManagers);
});

}  // namespace
