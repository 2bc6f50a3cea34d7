#pragma once

// The battle, for other features: who fights, who spawns, where the player stands.

#include "battle/dynamic_map_action.h"
#include "battle/enemy_controller.h"
#include "battle/global_level_manager.h"
#include "battle/player_battle_manager.h"
#include "battle/spawn_manager.h"
