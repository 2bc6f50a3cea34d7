#include "devtools/play/shares.h"
#include "player/resources_manager.h"

namespace {

std::string GiveResource(const std::string& name, std::optional<double> amount) {
    auto* wallet = Singleton<ResourcesManager>::get();
    auto* kind = FindAsset<ResourceConfigurationSO>(name);
    if (!wallet || !kind || !amount) return "cannot be given now";
    if (kind->resourceType == ResourceDataType::isInteger) {
        wallet->AddResource(kind, static_cast<int>(*amount));
    } else {
        wallet->AddResource(kind, IdleNumber(static_cast<float>(*amount)));
    }
    return {};
}

const RegisteredCommand give("give gems 50", "gives the player this much",
                             [](const Words& words) { return GiveResource(words[0], ReadNumber(words[1])); });

}  // namespace
