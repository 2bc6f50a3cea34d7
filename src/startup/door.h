#pragma once

// What other rooms may use of the start-up: the game server's client, saving, and the error panel.
#include "startup/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server_error_manager.h"
