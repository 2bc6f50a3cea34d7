#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/content/field_list.h"

// Everything that designers write: the JSON files below content/, each with any number of assets.
//
//     LoadContent("content");
//     ResourceConfigurationSO* gold = FindAsset<ResourceConfigurationSO>("gold");
//     for (GearSO* gear : AllAssets<GearSO>()) ...
//
// In a file, `"like": "pistol"` gives an asset all fields of the earlier asset "pistol" that it does not name
// itself.

struct ContentFile {
    std::string name, text;
};

// Reads all JSON files below `folder` and checks them. Every fault is logged in a line that says where it is.
// What cannot be read is left out; everything else is loaded. Assets from an earlier call are destroyed.
void LoadContent(const std::string& folder);
// Loads content from memory, for tests: LoadContent({{"gear.json", R"({"GearSO": {"stick": {}}})"}}).
void LoadContent(const std::vector<ContentFile>& files);

const std::vector<std::string>& GetContentErrors();

// Call this before loading the content of the whole game: it makes sure that every field is checked
// (field_list.h) and that every window named in content exists. Tests of single rooms do not call it, because
// they have fewer windows, and little content of their own.
void ExpectWholeGame();
bool IsWholeGame();

// Returns all assets, sorted by the names of their files, then in the order within each file. Those that are
// in no file come last.
const std::vector<std::unique_ptr<Asset>>& AllAssets();
const std::vector<Asset*>& FindAssets(std::string_view id);  // assets of any class

// Adds an asset that is in no file. Like the others, it is destroyed when content is loaded again.
Asset& AddAsset(std::unique_ptr<Asset> asset);

template <class T>
std::vector<T*> AllAssets() {
    std::vector<T*> found;
    for (const auto& asset : AllAssets()) {
        if (auto* match = dynamic_cast<T*>(asset.get())) found.push_back(match);
    }
    return found;
}
// Returns the asset of this class with this ID, or null.
template <class T>
T* FindAsset(std::string_view id) {
    for (Asset* asset : FindAssets(id)) {
        if (auto* match = dynamic_cast<T*>(asset)) return match;
    }
    return nullptr;
}

// Write fields as JSON text and read them back. `ReadFields` returns one line for each fault.
using VisitFields = std::function<void(FieldList& fields)>;
std::string WriteFields(const VisitFields& visit);
std::vector<std::string> ReadFields(std::string_view json, const VisitFields& visit);

// Lets content files hold assets of these classes. Write this in the source file of the class:
//     const AssetClasses<GearSO, GearInstanceListSO> gearClasses;
void RegisterAssetClass(const std::type_info& type, std::function<std::unique_ptr<Asset>()> make);

template <class... Classes>
struct AssetClasses {
    AssetClasses() {
        (RegisterAssetClass(typeid(Classes), [] { return std::make_unique<Classes>(); }), ...);
    }
};

// The class's plain name: "GearSO".
std::string GetClassName(const std::type_info& type);
