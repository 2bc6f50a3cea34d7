#pragma once

// What other rooms may use of the start-up: the game server's client, saving, scenes and modes, reminders,
// and the error panel.
#include "startup/connection_loss_reporter_manager.h"
#include "startup/game_modes.h"
#include "startup/gameplay_start.h"
#include "startup/loading_art.h"
#include "startup/outside_services.h"
#include "startup/persistency_manager.h"
#include "startup/persistent_managers_loader.h"
#include "startup/player_persistency_manager.h"
#include "startup/push_notifications_manager.h"
#include "startup/resource_persistency_manager.h"
#include "startup/retrocompatibility_manager.h"
#include "startup/save_triggers.h"
#include "startup/scenes_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server_error_manager.h"
#include "startup/settings_manager.h"
