#pragma once

#include <memory>
#include <string>

#include "server/game_server.h"

// The game server inside the game. The device has its own copy of the save, so trouble with the server's data
// must not keep the player from playing: a damaged file is set aside, and if the server cannot write to the
// disk, it keeps its data in memory.
class BuiltInServer {
public:
    explicit BuiltInServer(std::string folder);
    Reply HandleRequest(const Request& request);

private:
    void Open();
    void SetDataAside();

    const std::string folder;
    std::unique_ptr<GameServer> server;
    std::unique_ptr<GameServer> withoutDisk;  // handles requests when `server` cannot, such as on a full disk
};
