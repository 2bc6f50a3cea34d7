#pragma once

#include "engine/content/content.h"

// The one asset of its class that holds a part of the player's state and lives for the whole run:
//
//     ResourceInstanceListSO& wallet = Shared<ResourceInstanceListSO>();
//
// Made on first use when no content file holds it.
template <class T>
T& Shared() {
    static Ref<T> asset;  // gone when content is loaded anew
    if (!asset) {
        const std::vector<T*> found = AllAssets<T>();
        asset = found.empty() ? static_cast<T*>(&AddAsset(std::make_unique<T>())) : found.front();
    }
    return *asset;
}
