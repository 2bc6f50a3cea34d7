#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

// A template that content refers to by name, such as the body of a zombie or the bullet of a gun.
//
//     const RegisteredPrefab spitter("spitter", FurnishSpitter);    // beside the code that builds it
//     Create(model->ModularBattleUnitPrefab, position, parent);     // it is a Template like any other
class Prefab {
public:
    Prefab() = default;
    explicit Prefab(std::string name) : name(std::move(name)) {}

    // An empty prefab becomes an empty template: callers can check for it, instead of creating an empty
    // object.
    operator Template() const;
    // An unknown name leaves the object as it is and is logged.
    void Furnish(Object& object) const;
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const Prefab&) const = default;
    const std::string& GetName() const { return name; }

private:
    std::string name;
};

struct RegisteredPrefab {
    RegisteredPrefab(std::string name, Template furnish);
};

// For a prefab that is a single component, which does everything else itself:
//     const RegisteredPrefab page("skills_page", FurnishWith<PlayerSkillInventoryGUI>);
template <class Component>
void FurnishWith(Object& object) {
    object.Add<Component>();
}

// Registers a prefab for each row of a table. The prefab's name is the row's `prefab`, followed by
// `ending`:
//     const RegisteredPrefabs<Shell> shellPrefabs(shells, FurnishShell);
template <class Row>
struct RegisteredPrefabs {
    RegisteredPrefabs(std::span<const Row> table, void (*furnish)(Object&, const Row&),
                      const std::string& ending = "") {
        for (const Row& row : table) {
            RegisteredPrefab(row.prefab + ending, [&row, furnish](Object& object) { furnish(object, row); });
        }
    }
};

bool HasPrefab(std::string_view name);
