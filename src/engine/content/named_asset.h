#pragma once

#include "engine/content/content.h"

// Base class of all named assets, which lists those that are missing from content.
class AssetName {
public:
    // Returns one line for each asset that the code names and the loaded content lacks.
    static std::vector<std::string> ListMissing();

protected:
    AssetName(const char* id, const std::type_info& type, bool (*exists)(const char* id));
    const char* id;
};

// An asset that the code knows by name. Define it at the top of a source file. The game checks at its start
// that content has it, so a misspelt name is found before a player needs the asset.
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
    mutable Ref<T> asset;  // becomes null when content is loaded again
};
