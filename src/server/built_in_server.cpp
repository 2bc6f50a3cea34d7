#include "server/built_in_server.h"

#include <filesystem>
#include <utility>

#include "platform/log.h"
#include "server/http_status.h"

BuiltInServer::BuiltInServer(std::string folder) : folder(std::move(folder)) { Open(); }

Reply BuiltInServer::HandleRequest(const Request& request) {
    const Reply reply = server->HandleRequest(request);
    if (server->IsDamaged()) {
        SetDataAside();
        Open();
        return server->HandleRequest(request);
    }
    if (reply.status != http::serverError) return reply;
    if (!withoutDisk) withoutDisk = std::make_unique<GameServer>(folder, GameServer::Memory::ForThisRun);
    return withoutDisk->HandleRequest(request);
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
    LogWarning(file + " is damaged and was set aside; the server starts with an empty one");
}
