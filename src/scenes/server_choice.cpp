#include "scenes/server_choice.h"

#include <memory>

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "platform/application.h"
#include "platform/services/remote_configuration.h"
#include "server/built_in_server.h"
#include "startup/server/server_url.h"

namespace {

const NamedAsset<ServerUrlModelSO> gameServer("game_server");

}  // namespace

void ChooseServer(const std::string& folder, const std::string& url) {
    ServerUrlModelSO* address = gameServer;
    if (!address) return;
    if (url.empty()) {
        const auto server = std::make_shared<BuiltInServer>(folder);
        ServeDirectly(address->url,
                      [server](const Request& request) { return server->HandleRequest(request); });
    } else {
        address->url = url;
    }
    OpenRemoteConfiguration(address->url, FindGameFile(shippedRemoteValues));
}
