#include "server/http_server.h"

#include <fmt/format.h>

#include <csignal>
#include <cstdlib>

#include "platform/log.h"
#include "server/game_server.h"
#include "server/http_status.h"
#include "server/wary_http_server.h"

namespace {

httplib::Server* running = nullptr;

// The first signal lets the server finish the requests in progress; the same signal again ends the process
// immediately. So does the first one before the server listens, because there are no requests yet.
void EndServer(int signal) {
    std::signal(signal, SIG_DFL);
    if (!running->is_running()) std::_Exit(0);
    running->stop();
}

// Returns false for requests that a proxy has marked as passed on, and for those of foreign web pages whose
// host name leads to this machine: browsers send that name.
bool IsFromThisMachine(const httplib::Request& request) {
    if (request.remote_addr != "127.0.0.1" && request.remote_addr != "::1") return false;
    if (request.has_header("X-Forwarded-For") || request.has_header("Forwarded")) return false;
    const std::string host = request.get_header_value("Host");
    for (const std::string name : {"127.0.0.1", "localhost", "[::1]"}) {
        if (host == name || host.starts_with(name + ":")) return true;
    }
    return false;
}

}  // namespace

int RunServer(const std::string& folder, int port, const std::function<void(int port)>& listens) {
    GameServer game(folder);
    if (game.HasFailed()) {
        LogError(fmt::format(
            "{}/{} cannot be used: {}", folder, GameServer::dataFile,
            game.IsDamaged() ? "it is damaged, so restore a backup" : "the server does not start"));
        return 1;
    }
    // Do not start with faulty settings, which the log has already reported. Without the key from these
    // settings, anyone on this machine could read the operators' pages.
    if (!game.AreSettingsSound()) return 1;
    WaryHttpServer server;
    // A foreign web page could load an answer as a script, and read the list of all players that way. This
    // header keeps browsers from running it.
    server.set_default_headers({{"X-Content-Type-Options", "nosniff"}});
    const auto answer = [&](const httplib::Request& asked, httplib::Response& response) {
        // Only browsers send an origin, when a web page tries to store or read something here.
        if (asked.has_header("Origin")) {
            response.status = http::forbidden;
            return;
        }
        const Reply reply = game.HandleRequest(
            {asked.path, asked.body, asked.get_header_value("X-Operator-Key"), IsFromThisMachine(asked)});
        response.status = reply.status;
        response.set_content(reply.text, "text/plain; charset=utf-8");
    };
    server.Get(".*", answer);
    server.Post(".*", answer);
    const int boundPort = server.Bind(game.GetAddress(), port);
    if (boundPort == 0) {
        LogError(
            fmt::format("cannot listen on {}:{}: another program does, or this machine has no such address",
                        game.GetAddress(), port));
        return 1;
    }

    running = &server;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, EndServer);
    LogInfo(fmt::format("The game server is listening on http://{}:{}", game.GetAddress(), boundPort));
    if (listens) listens(boundPort);
    const bool hasEndedWell = server.listen_after_bind();
    // `EndServer` must not use the server once it is destroyed.
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);
    return hasEndedWell ? 0 : 1;
}
