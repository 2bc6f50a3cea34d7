#pragma once

#include "engine/content/content.h"

// Returns the only asset of a class, such as the player's wallet or a feature's settings. It lives as long as
// the game runs:
//
//     ResourceInstanceListSO& wallet = Shared<ResourceInstanceListSO>();
//
// Created on first use if no content file has one.
template <class T>
T& Shared() {
    static Ref<T> asset;  // becomes null when content is loaded again
    if (!asset) {
        const std::vector<T*> found = AllAssets<T>();
        asset = found.empty() ? static_cast<T*>(&AddAsset(std::make_unique<T>())) : found.front();
    }
    return *asset;
}
