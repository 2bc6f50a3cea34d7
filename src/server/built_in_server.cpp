#include "server/built_in_server.h"

#include <filesystem>
#include <utility>

#include "platform/log.h"

BuiltInServer::BuiltInServer(std::string folder) : folder(std::move(folder)) { Open(); }

Reply BuiltInServer::HandleRequest(const Request& request) {
    const Reply reply = server->HandleRequest(request);
    if (!server->IsDamaged()) return reply;
    SetDataAside();
    Open();
    return server->HandleRequest(request);
}

void BuiltInServer::Open() {
    server = std::make_unique<GameServer>(folder);
    if (server->IsDamaged()) {
        SetDataAside();
        server = std::make_unique<GameServer>(folder);
    }
    if (server->HasFailed()) server = std::make_unique<GameServer>(folder, GameServer::Memory::ForThisRun);
}

void BuiltInServer::SetDataAside() {
    server.reset();
    const std::string file = folder + "/" + GameServer::dataFile;
    for (const char* ending : {"", "-wal", "-shm"}) {
        std::error_code ignored;
        std::filesystem::rename(file + ending, file + ".damaged" + ending, ignored);
    }
    LogWarning(file + " is damaged and was set aside; the server begins anew");
}
