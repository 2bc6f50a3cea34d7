// The managers that every part of the main mode asks for, loaded before its other scenes.

#include "battle/door.h"
#include "engine/objects/scenes.h"
#include "startup/door.h"
#include "widgets/audio_manager.h"
#include "widgets/badge_pulse.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/tooltips.h"
#include "widgets/unlocking_manager.h"
#include "widgets/vibration_manager.h"

namespace {

const bool isRegistered = [] {
    RegisterScene("MainGameplay", [] {
        Create("Managers", nullptr, [](Object& managers) {
            AddFightManagers(managers);
            managers.Add<UnlockingManager>();
            managers.Add<CameraShakeManager>().SettingsPlayer = FindAsset<SettingsPlayerSO>("settings");
            managers.Add<VibrationManager>();
            managers.Add<AnimationSyncManager>();
            managers.Add<SettingsManager>();
            managers.Add<PushNotificationsManager>();
            // Not while loading: a new player's first load would wipe what it remembers.
            managers.Add<ConnectionLossReporterAction>();
        });
        Create("Start", nullptr, BuildGameplayStart);
        Create("Sound", nullptr, BuildAudioManager);
        CreateBlackCourtain();
        CreateClaimRewardPanel();
        CreateTooltips();
    });
    return true;
}();

}  // namespace
