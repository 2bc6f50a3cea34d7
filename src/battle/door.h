#pragma once

// The battle, for other features: who fights, who spawns, where the player stands; and for the scenes that
// are built from it.

#include "battle/ally_controller.h"
#include "battle/boss_transition_ui.h"
#include "battle/boss_transition_ui_v2.h"
#include "battle/companions_manager.h"
#include "battle/current_level_notification.h"
#include "battle/defeat_messages_manager.h"
#include "battle/draw_order.h"
#include "battle/dynamic_map_action.h"
#include "battle/enemy_controller.h"
#include "battle/fight_scene.h"
#include "battle/gear_manager.h"
#include "battle/global_level_manager.h"
#include "battle/global_level_timeline_manager.h"
#include "battle/landing_gameplay_limiter_manager.h"
#include "battle/player_battle_manager.h"
#include "battle/player_movement_manager.h"
#include "battle/player_vfx_manager.h"
#include "battle/spawn_manager.h"
#include "battle/tap_attack_input_manager.h"
#include "battle/unit_prefabs.h"
#include "battle/unlock_information_display.h"
#include "battle/victory_vfx.h"
#include "battle/weapon_behaviour_executor.h"
#include "battle/weather.h"
