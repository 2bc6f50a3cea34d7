#pragma once

#include <string>
#include <string_view>

#include "framework/serializable_data_asset.h"

// Finds content by its guid. In JSON, that is {"GUID": "GearSO/rifle_3"}. No feature uses this yet:
// `FindAsset` finds content by its ID.
struct GlobalReferencesSO {
    // Returns the asset with this guid, or null.
    static SerializableDataAsset* GetScriptable(std::string_view guid);
};

struct SerializableDataAssetJsonConverter {
    static std::string WriteJson(const SerializableDataAsset* asset);  // "null" for a null pointer
    // Returns null unless the text names a known guid.
    static SerializableDataAsset* ReadJson(std::string_view json);
};
