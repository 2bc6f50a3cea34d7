#include "framework/unused/global_references.h"

#include <nlohmann/json.hpp>

namespace {
constexpr const char* GUID_PROPERTY_NAME = "GUID";
}

SerializableDataAsset* GlobalReferencesSO::GetScriptable(std::string_view guid) {
    if (guid.empty()) return nullptr;
    for (SerializableDataAsset* asset : AllAssets<SerializableDataAsset>()) {
        if (asset->GetGuid() == guid) return asset;
    }
    return nullptr;
}

std::string SerializableDataAssetJsonConverter::WriteJson(const SerializableDataAsset* asset) {
    return asset ? nlohmann::json{{GUID_PROPERTY_NAME, asset->GetGuid()}}.dump() : "null";
}

SerializableDataAsset* SerializableDataAssetJsonConverter::ReadJson(std::string_view text) {
    const auto json = nlohmann::json::parse(text, nullptr, false);
    if (!json.is_object()) return nullptr;
    const auto guid = json.find(GUID_PROPERTY_NAME);
    if (guid == json.end() || !guid->is_string()) return nullptr;
    return GlobalReferencesSO::GetScriptable(guid->get_ref<const std::string&>());
}
