#include "engine/content/prefab.h"

#include <map>

#include "platform/log.h"

namespace {

std::map<std::string, Template, std::less<>>& Prefabs() {
    static auto& prefabs = *new std::map<std::string, Template, std::less<>>;
    return prefabs;
}

}  // namespace

Prefab::operator Template() const {
    if (name.empty()) return {};
    return [prefab = *this](Object& object) { prefab.Furnish(object); };
}

void Prefab::Furnish(Object& object) const {
    if (name.empty()) return;
    const auto found = Prefabs().find(name);
    if (found == Prefabs().end()) return LogError("There is no prefab \"" + name + "\"");
    found->second(object);
}

RegisteredPrefab::RegisteredPrefab(std::string name, Template furnish) {
    Prefabs()[std::move(name)] = std::move(furnish);
}

bool HasPrefab(std::string_view name) { return Prefabs().contains(name); }
