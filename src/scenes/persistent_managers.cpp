// The managers that live from one run of the loading screen to the next, no matter which scenes are open.

#include "ads/ads_manager.h"
#include "characters/role_boost_manager.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "framework/remote_config_manager.h"
#include "framework/variables_validation_manager.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "liveops/resets/temporal_game_events_manager.h"
#include "liveops/shop/purchase_queue.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "player/feature_time_tracker.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "startup/build_startup.h"
#include "startup/loading/persistent_managers_loader.h"
#include "startup/scenes/scenes_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/connection_loss_reporter_manager.h"
#include "startup/server/server_error_manager.h"
#include "startup/services/outside_services.h"
#include "startup/services/push_notifications_manager.h"
#include "stats/owned_effects_manager.h"
#include "widgets/fader_controller.h"

namespace {

void BuildPersistentManagers(Object& root) {
    root.Add<PersistentManagersLoader>();
    root.Add<VariablesValidationManager>();
    root.Add<RemoteConfigManager>();
    root.Add<TarselTimeScaleManager>();
    root.Add<ClientServerConnection>();
    root.Add<ServerErrorManager>();
    BuildPersistency(root);
    root.Add<TarselFeatureTimeTrackerManager>();
    root.Add<OwnedEffectsManager>();  // a new player's first save includes the total power
    root.Add<RechargePickaxesManager>();
    root.Add<RechargeSpecialOpsEnergyManager>();
    root.Add<TimeAccelerationManager>();
    root.Add<RoleBoostManager>();
    root.Add<TemporalGameEventsManager>();
    root.Add<ScenesManager>();
    BuildGameModes(root);
    root.Add<AttributionStartupScript>();
    root.Add<PushMessagingManager>();
    root.Add<PushNotificationsManager>();  // here, not in each mode: its start cancels all reminders
    root.Add<SocialSdkManager>();
    root.Add<PerformanceTelemetryManager>();
    root.Add<ConnectionLossReporterManager>();
    CreateFader().SetParent(&root);
    CreateScreen("Server error").SetParent(&root);
    BuildVideos(root);
    BuildStore(root);
}

const RegisteredScene persistentManagers("PersistentManagersLoader", [] {
    Create("Persistent managers", nullptr, BuildPersistentManagers);
});

}  // namespace
