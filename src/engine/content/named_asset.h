#pragma once

#include "engine/content/content.h"

// What all named assets have in common: they can be asked whether content holds them.
class AssetName {
public:
    // One line for each asset that the code names and the loaded content lacks.
    static std::vector<std::string> ListMissing();

protected:
    AssetName(const char* id, const std::type_info& type, bool (*exists)(const char* id));
    const char* id;
};

// An asset that the code itself knows by name. It stands at the top of its file, and the game checks at its
// start that content holds it: a misspelt name does not wait for the first player who comes that way.
//
//     const NamedAsset<AudioClip> claimSound("claim");
//     ...
//     PlayOneShotUI(claimSound);
template <class T>
class NamedAsset : AssetName {
public:
    explicit NamedAsset(const char* id)
        : AssetName(id, typeid(T), [](const char* id) { return FindAsset<T>(id) != nullptr; }) {}

    T* Get() const {
        if (!asset) asset = FindAsset<T>(id);
        return asset.Get();
    }
    operator T*() const { return Get(); }
    T* operator->() const { return Get(); }

private:
    mutable Ref<T> asset;  // gone when content is loaded anew
};
