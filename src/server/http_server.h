#pragma once

#include <functional>
#include <string>

// Runs the game server alone, for games that reach it over HTTP, until the process is told to end. If `port`
// is 0, it takes a free one. Calls `listens` with the port once games can connect. Returns the exit code for
// the process. Load the content first.
int RunServer(const std::string& folder, int port, const std::function<void(int port)>& listens = {});
