#pragma once

#include <string>

// The game server alone, for games on this and other machines, until the process is told to end. The
// process's exit code.
int RunServer(const std::string& folder, int port);
