#include "engine/content/named_asset.h"

#include <fmt/format.h>

namespace {

struct Name {
    const char* id;
    const std::type_info* type;
    bool (*exists)(const char* id);
};

std::vector<Name>& Names() {
    static std::vector<Name> names;
    return names;
}

}  // namespace

AssetName::AssetName(const char* id, const std::type_info& type, bool (*exists)(const char* id)) : id(id) {
    Names().push_back({id, &type, exists});
}

std::vector<std::string> AssetName::ListMissing() {
    std::vector<std::string> missing;
    for (const auto& [id, type, exists] : Names()) {
        if (!exists(id))
            missing.push_back(fmt::format("content holds no {} \"{}\"", GetClassName(*type), id));
    }
    return missing;
}
