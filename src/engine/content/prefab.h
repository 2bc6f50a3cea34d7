#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

// A template that content asks for by name: which body a zombie has, which bullet a gun fires.
//
//     const RegisteredPrefab spitter("spitter", FurnishSpitter);    // beside the code that builds it
//     Create(model->ModularBattleUnitPrefab, position, parent);     // it is a Template like any other
class Prefab {
public:
    Prefab() = default;
    explicit Prefab(std::string name) : name(std::move(name)) {}

    // No template for an empty prefab: who asks before he creates something makes no empty object.
    operator Template() const;
    // An unknown name leaves the object as it is and is told in the log.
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

// For a prefab that is one component, which does the rest by itself:
//     const RegisteredPrefab skillsPage("skills_page", FurnishWith<SkillsPage>);
template <class Component>
void FurnishWith(Object& object) {
    object.Add<Component>();
}

// A prefab for each row of a table, whose `prefab` names it:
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
