#pragma once

#include "engine/drawing/visual.h"
#include "modes/worldboss/world_boss_character.h"
#include "modes/worldboss/world_boss_party.h"

class ParticleSystem;
class Sprite;

// The stand of one slot, in the colour of its role, with the hero who is chosen for it. It shines under one
// of that role. As a visual it is the writing on it.
class WorldBossCharacterPlatform : public Visual {
public:
    explicit WorldBossCharacterPlatform(const WorldBossCharacterPlatformSlot& slot) : slot(slot) {}

    Ref<WorldBossCharacter> member;  // none while the slot is free

    void Wake() override;
    void Draw(Painter& painter) override;

    // Shows whom the slot holds now.
    void Refresh();
    // Floats to its place in the fight; a free one sinks away.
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
