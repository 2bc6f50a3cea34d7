#pragma once

#include <string>
#include <string_view>

#include "framework/serializable_data_asset.h"

// How saved JSON refers to content: {"GUID": "GearSO/rifle_3"}.
struct GlobalReferencesSO {
    // The asset with this guid, or none.
    static SerializableDataAsset* GetScriptable(std::string_view guid);
};

struct SerializableDataAssetJsonConverter {
    static std::string WriteJson(const SerializableDataAsset* asset);  // "null" for none
    // None for null, an unknown guid, and whatever else the text holds.
    static SerializableDataAsset* ReadJson(std::string_view json);
};
