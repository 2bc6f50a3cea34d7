#include "battle/battlefield.h"

#include "battle/campaign/current_level_notification.h"
#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/campaign/opening_clouds.h"
#include "battle/campaign/rate_app_manager.h"
#include "battle/campaign/save_after_stage.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/companions_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/tap_attack_input_manager.h"

void BuildBattlefield() {
    BuildFightCamera();
    BuildPlayerBattle();
    BuildCompanions();
    BuildTapAttacks();
    BuildMap();
    BuildSpawner();
}

void BuildCampaign() {
    BuildLandingGate();
    BuildGlobalLevelManager();
    BuildSaveAfterStage();
    BuildLevelNotification();
    BuildTimeline();
    BuildRatePrompt();
    BuildOpeningClouds();
    BuildDefeatMessages();
}
