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

// Requests under way are still answered. Before the server listens there are none, and whoever asks a second
// time does not want to wait for them.
void EndServer(int signal) {
    std::signal(signal, SIG_DFL);
    if (!running->is_running()) std::_Exit(0);
    running->stop();
}

// False for what a proxy passes on. Also false for a web page from elsewhere whose host name leads to this
// machine: a browser then sends that name.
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
        LogError(
            fmt::format("{}/{} cannot be used: the server does not start", folder, GameServer::dataFile));
        return 1;
    }
    // The log says what is wrong. Without the key that they name, the operators' pages were open.
    if (!game.AreSettingsSound()) return 1;
    WaryHttpServer server;
    // A web page from elsewhere may ask for an answer as its script. With this, the browser does not run it,
    // and the page cannot read the list of all players.
    server.set_default_headers({{"X-Content-Type-Options", "nosniff"}});
    const auto answer = [&](const httplib::Request& asked, httplib::Response& response) {
        // Only browsers send an origin, for a web page that wants to store or read something.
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
            fmt::format("cannot listen on {}:{}; is another server running there?", game.GetAddress(), port));
        return 1;
    }

    running = &server;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, EndServer);
    LogInfo(fmt::format("The game server is listening on http://{}:{}", game.GetAddress(), boundPort));
    if (listens) listens(boundPort);
    const bool hasEndedWell = server.listen_after_bind();
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);  // the server is gone
    return hasEndedWell ? 0 : 1;
}
