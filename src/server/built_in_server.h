#pragma once

#include <memory>
#include <string>

#include "server/game_server.h"

// The game server inside the game. The device has the player's save as well, so no trouble with the server's
// data keeps him from playing: a damaged file is set aside, and where none can be written it does without.
class BuiltInServer {
public:
    explicit BuiltInServer(std::string folder);
    Reply HandleRequest(const Request& request);

private:
    void Open();
    void SetDataAside();

    const std::string folder;
    std::unique_ptr<GameServer> server;
    std::unique_ptr<GameServer> withoutDisk;  // for what the disk has no room for
};
