// libFuzzer makes up requests to the game server: a path and a body on each line. Whatever they say, the
// server must not fail, nor reveal the id or change the save of a player whom they do not name.

#include <cstdlib>
#include <sstream>
#include <string>

#include "engine/content/content.h"
#include "platform/files.h"
#include "server/game_server.h"
#include "server/http_status.h"

namespace {

const std::string playerData = "/api/Users/PlayerData/", id = "a-player-whom-no-request-names";

std::string LoadSave() {
    LoadContent("content");
    std::string save = ReadFile("tests/savecodec/saves/late.txt").text;
    std::erase(save, '\n');  // the file has a line for each group, but a real save has no line breaks
    return save;
}

}  // namespace

extern "C" const char* __asan_default_options() { return "quarantine_size_mb=16"; }

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
    static const std::string save = LoadSave();
    GameServer server("", GameServer::Memory::ForThisRun);
    server.HandleRequest(
        {playerData + "Post/User", R"({"Id":")" + id + R"(","PlayerPrefs":")" + save + "\"}"});

    std::istringstream requests(std::string(bytes, size));
    for (std::string path, body; requests >> path && std::getline(requests, body);) {
        if (body.find(id) != std::string::npos) continue;
        const Reply reply = server.HandleRequest({path, body, "", false});
        if (reply.status == http::serverError || reply.text.find(id) != std::string::npos) std::abort();
    }
    // Operators read whatever players have sent.
    for (const char* table : {"UsersInsightSnapshot", "UsersBuyingsInsightSnapshot"})
        if (server.HandleRequest({std::string("/api/Operations/") + table}).status != http::ok) std::abort();
    const Reply kept = server.HandleRequest({playerData + "Get/PersistentData", R"({"Id":")" + id + "\"}"});
    if (kept.text != save) std::abort();
    return 0;
}
