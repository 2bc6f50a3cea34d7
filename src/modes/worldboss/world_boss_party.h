#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/objects/event.h"
#include "modes/worldboss/world_boss_settings.h"
#include "records/characters/characters.h"

// One place in the party.
struct WorldBossCharacterPlatformSlot {
    const WorldBossPlace* place = nullptr;
    const RoleSO* roleBoosted = nullptr;
    std::shared_ptr<PlayerInstance> CharacterReference;  // null while the place is free

    bool IsBoosted() const {
        return CharacterReference && CharacterReference->GetModel()->roleCharacter == roleBoosted;
    }
};

// The heroes of the party and their platforms. A hero can be on one platform at most.
class WorldBossParty {
public:
    using Hero = std::shared_ptr<PlayerInstance>;

    std::vector<Hero> roster;
    // The platforms that are switched on, in the order of their places.
    std::vector<WorldBossCharacterPlatformSlot> slots;

    Event<> OnChanged;

    // Switches on the platforms that the text names (see `ReadPlatforms`). Skips entries with an unknown
    // place or role.
    void ConfigurePlatforms(std::string_view text, const std::vector<WorldBossPlace>& places);

    // Puts the hero on the first free platform. Returns false if there is none, or if he is on one already.
    bool SetCharacterOnPlatformSlot(const Hero& hero);
    void UnequipCharacter(const Hero& hero);
    // Empties all platforms and fills them again: first with heroes who have the platform's role, then with
    // any others.
    void AutofillParty();

    bool IsEquipped(const Hero& hero) const;
    int CheckNumberCharactersOnPlatforms() const;

private:
    Hero FindFreeHero(const RoleSO* role) const;  // any role if `role` is null
};
