#include "modes/worldboss/world_boss_party.h"

#include <algorithm>

using Slot = WorldBossCharacterPlatformSlot;

void WorldBossParty::ConfigurePlatforms(std::string_view text, const std::vector<WorldBossPlace>& places) {
    auto roles = ReadPlatforms(text);
    slots.clear();
    for (const WorldBossPlace& place : places) {
        if (const RoleSO* role = roles[place.ID]) slots.push_back({&place, role, nullptr});
    }
}

bool WorldBossParty::SetCharacterOnPlatformSlot(const Hero& hero) {
    const auto free = std::ranges::find(slots, Hero(), &Slot::CharacterReference);
    if (free == slots.end() || IsEquipped(hero)) return false;
    free->CharacterReference = hero;
    OnChanged.Raise();
    return true;
}

void WorldBossParty::UnequipCharacter(const Hero& hero) {
    const auto slot = std::ranges::find(slots, hero, &Slot::CharacterReference);
    if (slot == slots.end()) return;
    slot->CharacterReference = nullptr;
    OnChanged.Raise();
}

void WorldBossParty::AutofillParty() {
    for (Slot& slot : slots) slot.CharacterReference = nullptr;
    for (Slot& slot : slots) slot.CharacterReference = FindFreeHero(slot.roleBoosted);
    for (Slot& slot : slots) {
        if (!slot.CharacterReference) slot.CharacterReference = FindFreeHero(nullptr);
    }
    OnChanged.Raise();
}

WorldBossParty::Hero WorldBossParty::FindFreeHero(const RoleSO* role) const {
    const auto found = std::ranges::find_if(roster, [&](const Hero& hero) {
        return !IsEquipped(hero) && (!role || hero->GetModel()->roleCharacter == role);
    });
    return found == roster.end() ? nullptr : *found;
}

bool WorldBossParty::IsEquipped(const Hero& hero) const {
    return std::ranges::count(slots, hero, &Slot::CharacterReference) > 0;
}

int WorldBossParty::CheckNumberCharactersOnPlatforms() const {
    return static_cast<int>(std::ssize(slots) - std::ranges::count(slots, Hero(), &Slot::CharacterReference));
}
