#pragma once

#include "engine/content/content.h"

// Returns the only asset of a class that holds a part of the player's state. It lives as long as the game
// runs:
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
