#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/content/field_list.h"

// All that designers authored: the JSON files below content/, each holding any number of assets.
//
//     LoadContent("content");
//     ResourceConfigurationSO* gold = FindAsset<ResourceConfigurationSO>("gold");
//     for (GearSO* gear : AllAssets<GearSO>()) ...
//
// In a file, `"like": "pistol"` gives an asset all fields of that earlier one which it does not name itself.

struct ContentFile {
    std::string name, text;
};

// Reads all files below `folder` and checks them. What is wrong is logged, one line for each fault with file,
// item and field, and left out; the rest is loaded. All assets of an earlier call are gone.
void LoadContent(const std::string& folder);
// The same from memory, for tests: LoadContent({{"gear.json", R"({"GearSO": {"stick": {}}})"}}).
void LoadContent(const std::vector<ContentFile>& files);

const std::vector<std::string>& GetContentErrors();

// Before content is loaded: it is a whole game's, so every field is checked (field_list.h), and every window
// that it names must be there. A room that is tested alone has less, and small content of its own.
void ExpectWholeGame();
bool IsWholeGame();

// In the order of the files' names and of their lines.
const std::vector<std::unique_ptr<Asset>>& AllAssets();
const std::vector<Asset*>& FindAssets(std::string_view id);  // of any class

// One that no file holds. Gone like the others when content is loaded anew.
Asset& AddAsset(std::unique_ptr<Asset> asset);

template <class T>
std::vector<T*> AllAssets() {
    std::vector<T*> found;
    for (const auto& asset : AllAssets()) {
        if (auto* match = dynamic_cast<T*>(asset.get())) found.push_back(match);
    }
    return found;
}
// The asset with this ID, or none.
template <class T>
T* FindAsset(std::string_view id) {
    for (Asset* asset : FindAssets(id)) {
        if (auto* match = dynamic_cast<T*>(asset)) return match;
    }
    return nullptr;
}

// Fields as JSON text and back. Reading answers what was wrong, one line for each fault.
using VisitFields = std::function<void(FieldList& fields)>;
std::string WriteFields(const VisitFields& visit);
std::vector<std::string> ReadFields(std::string_view json, const VisitFields& visit);

// Lets content files hold assets of these classes. Stands in the class's source file:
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
