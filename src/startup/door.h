#pragma once

// What other rooms may use of the start-up: the game server's client, saving, scenes and modes, reminders,
// and the error panel.
#include "startup/loading/gameplay_start.h"
#include "startup/loading/loading_art.h"
#include "startup/loading/persistent_managers_loader.h"
#include "startup/saving/persistency_manager.h"
#include "startup/saving/player_persistency_manager.h"
#include "startup/saving/resource_persistency_manager.h"
#include "startup/saving/retrocompatibility_manager.h"
#include "startup/saving/save_triggers.h"
#include "startup/scenes/game_modes.h"
#include "startup/scenes/scenes_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/connection_loss_reporter_manager.h"
#include "startup/server/server_error_manager.h"
#include "startup/services/outside_services.h"
#include "startup/services/push_notifications_manager.h"
#include "startup/settings/settings_manager.h"
