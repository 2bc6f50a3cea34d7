#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/objects/event.h"
#include "modes/worldboss/world_boss_settings.h"
#include "records/characters/characters.h"

// One place of the party.
struct WorldBossCharacterPlatformSlot {
    const WorldBossPlace* place = nullptr;
    const RoleSO* roleBoosted = nullptr;
    std::shared_ptr<PlayerInstance> CharacterReference;  // none: it is free

    bool IsBoosted() const {
        return CharacterReference && CharacterReference->GetModel()->roleCharacter == roleBoosted;
    }
};

// Who stands where. A hero stands on one platform at most.
class WorldBossParty {
public:
    using Hero = std::shared_ptr<PlayerInstance>;

    std::vector<Hero> roster;
    std::vector<WorldBossCharacterPlatformSlot>
        slots;  // those that are switched on, in the order of the places

    Event<> OnChanged;

    // Switches places on (ReadPlatforms). What names no place or no role is passed over.
    void ConfigurePlatforms(std::string_view text, const std::vector<WorldBossPlace>& places);

    // On the first free platform. Answers whether he got one.
    bool SetCharacterOnPlatformSlot(const Hero& hero);
    void UnequipCharacter(const Hero& hero);
    // Anew: first those whose role a platform asks for, then whoever is left.
    void AutofillParty();

    bool IsEquipped(const Hero& hero) const;
    int CheckNumberCharactersOnPlatforms() const;

private:
    Hero FindFreeHero(const RoleSO* role) const;  // of this role; without one, of any
};
