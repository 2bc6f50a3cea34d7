#pragma once

#include <functional>
#include <string>

// The game server alone, for games on this and other machines, until the process is told to end. With port 0
// it takes a free one; `listens` hears which. Answers the process's exit code. Content must be loaded.
int RunServer(const std::string& folder, int port, const std::function<void(int port)>& listens = {});
