#pragma once

#include "engine/drawing/visual.h"
#include "modes/worldboss/world_boss_character.h"
#include "modes/worldboss/world_boss_party.h"

class ParticleSystem;
class Sprite;

// The stand of one slot, in the colour of its role, with the hero who was chosen for it. It lights up if the
// hero has that role. `Draw` adds only what is written on the stand, and the icon of its role.
class WorldBossCharacterPlatform : public Visual {
public:
    explicit WorldBossCharacterPlatform(const WorldBossCharacterPlatformSlot& slot) : slot(slot) {}

    Ref<WorldBossCharacter> member;  // null while the slot is free

    void Wake() override;
    void Draw(Painter& painter) override;

    // Shows the hero who is in the slot now.
    void Refresh();
    // Moves the stand to its place in the fight. A stand without a hero shrinks away.
    void MoveToBattle(float seconds);

private:
    void ShowBoost();
    void GoDark();

    const WorldBossCharacterPlatformSlot& slot;
    WorldBossParty::Hero shown;
    Sprite *platformSprite = nullptr, *platformHighlightSprite = nullptr;
    ParticleSystem* boostParticles = nullptr;
    float bonusAlpha = 0;
    bool isInBattle = false;
};
