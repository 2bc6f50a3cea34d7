#include "engine/content/prefab.h"

#include <map>

#include "engine/content/content.h"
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
    const bool isNew = Prefabs().insert_or_assign(name, std::move(furnish)).second;
    // Assets such as weapons register their prefabs again whenever the content is loaded.
    if (!isNew && AllAssets().empty()) LogError("two prefabs are named \"" + name + "\"");
}

bool HasPrefab(std::string_view name) { return Prefabs().contains(name); }
