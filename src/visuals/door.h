#pragma once

// Figures of the game, for other features: how soldiers and zombies are dressed, move, aim and hold things.

#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "visuals/unit_avatar.h"
