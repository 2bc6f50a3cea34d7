#include "battle/mode_managers.h"

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/fight_scene.h"
#include "framework/unused/pooling.h"
#include "framework/unused/visual_effects.h"
#include "records/shared.h"
#include "startup/loading/gameplay_start.h"
#include "startup/server/connection_loss_reporter_manager.h"
#include "startup/settings/settings_manager.h"
#include "widgets/audio_manager.h"
#include "widgets/badge_pulse.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/tooltips.h"
#include "widgets/unlock_information_display.h"
#include "widgets/unused/rewards_manager.h"
#include "widgets/vibration_manager.h"

void BuildModeManagers() {
    Create("Managers", nullptr, [](Object& managers) {
        AddFightManagers(managers);
        managers.Add<CameraShakeManager>();
        managers.Add<VibrationManager>();
        managers.Add<AnimationSyncManager>();
        // No feature uses these six and the travelers below yet. Their headers say what to use instead.
        managers.Add<GlobalPoolingManager>();
        managers.Add<FXManager>().gameplayVisualEffects = &Shared<VisualEffectsListSO>();
        managers.Add<RewardsOriginManager>();
        managers.Add<RewardsEndManager>();
        managers.Add<ResourcesRewardExecutor>();
        managers.Add<RewardsManager>();

        managers.Add<SettingsManager>();
        // This must not run while the game loads: it also creates the preference that collects new reports,
        // and a new player's first load would delete it.
        managers.Add<ConnectionLossReporterAction>();
    });
    Create("Sound", nullptr, BuildAudioManager);
    CreateBlackCourtain();
    CreateTravelers();
    CreateTooltips();
}

void BuildSideMode() {
    BuildModeManagers();
    Create("Saving", nullptr, BuildSaving);
    BuildLandingGate();
    BuildNotices();
}
