#pragma once

// The battle, for other features: who fights, who spawns, where the player stands; and for the scenes that
// are built from it.

#include "battle/campaign/boss_transition_ui.h"
#include "battle/campaign/boss_transition_ui_v2.h"
#include "battle/campaign/current_level_notification.h"
#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/campaign/unlock_information_display.h"
#include "battle/campaign/victory_vfx.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/map/weather.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/companions_manager.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/gear_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_movement_manager.h"
#include "battle/units/player_vfx_manager.h"
#include "battle/units/unit_prefabs.h"
#include "battle/weapons/tap_attack_input_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
