#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

// A template that content asks for by name: which body a zombie has, which bullet a gun fires.
//
//     RegisterPrefab("spitter", FurnishSpitter);                   // beside the code that builds it
//     Create(model->ModularBattleUnitPrefab, position, parent);    // it is a Template like any other
class Prefab {
public:
    Prefab() = default;
    explicit Prefab(std::string name) : name(std::move(name)) {}

    // Furnishes the object. An unknown name leaves it empty and is told in the log.
    void operator()(Object& object) const;
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const Prefab&) const = default;

    // For content files.
    bool ReadText(std::string_view text);
    const std::string& WriteText() const { return name; }

private:
    std::string name;
};

void RegisterPrefab(std::string name, Template furnish);
bool HasPrefab(std::string_view name);
// What content files named and nobody registered.
std::vector<std::string> FindMissingPrefabs();
