#include "server/http_server.h"

#include <fmt/format.h>
#include <httplib.h>

#include <csignal>
#include <cstdlib>
#include <mutex>

#include "engine/content/content.h"
#include "platform/log.h"
#include "server/game_server.h"

namespace {

httplib::Server* running = nullptr;

// Requests under way are still answered. Before the server listens there are none, and whoever asks a second
// time does not want to wait for them.
void EndServer(int signal) {
    std::signal(signal, SIG_DFL);
    if (!running->is_running()) std::_Exit(0);
    running->stop();
}

// By a proxy on this machine, for somebody elsewhere, who is no operator.
bool IsPassedOn(const httplib::Request& request) {
    return request.has_header("X-Forwarded-For") || request.has_header("Forwarded");
}

}  // namespace

int RunServer(const std::string& folder, int port) {
    if (AllAssets().empty()) LoadContent("content");
    GameServer game(folder);
    std::mutex one;  // request at a time: SQLite is quick, and the log is not made for several
    httplib::Server server;
    const auto answer = [&](const httplib::Request& asked, httplib::Response& response) {
        const bool isFromThisMachine =
            (asked.remote_addr == "127.0.0.1" || asked.remote_addr == "::1") && !IsPassedOn(asked);
        const std::lock_guard lock(one);
        Reply reply = game.HandleRequest(
            {asked.path, asked.body, asked.get_header_value("X-Operator-Key"), isFromThisMachine});
        response.status = reply.status;
        response.set_content(reply.text, "text/plain; charset=utf-8");
    };
    server.Get(".*", answer);
    server.Post(".*", answer);
    server.set_payload_max_length(4 << 20);
    server.set_keep_alive_timeout(1);  // seconds that ending the server may take

    running = &server;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, EndServer);
    LogInfo(fmt::format("The game server listens at http://{}:{}", game.GetAddress(), port));
    const bool hasListened = server.listen(game.GetAddress(), port);
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);  // the server is gone
    if (!hasListened) LogError(fmt::format("cannot listen at {}:{}", game.GetAddress(), port));
    return hasListened ? 0 : 1;
}
