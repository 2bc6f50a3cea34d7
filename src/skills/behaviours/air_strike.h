#pragma once

#include "skills/skill_implementation.h"

// What the three skills that call a plane have in common.
class AirStrike : public ISkillImplementation {
protected:
    // Across the whole sky. Both take their seconds at normal speed.
    SkillProp& FlyOver(const PropLook& plane, AudioClip* sound, float seconds);
    void DropBomb(const PropLook& bomb, float seconds, std::function<void(Vec3)> onLanding);
};
