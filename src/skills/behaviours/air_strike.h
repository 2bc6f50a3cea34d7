#pragma once

#include "skills/skill_implementation.h"

// The common part of the skills in which a plane flies past.
class AirStrike : public ISkillImplementation {
protected:
    // Sends a plane across the whole sky. For both functions, `seconds` is the time at the game's normal
    // speed.
    SkillProp& FlyOver(const PropLook& plane, AudioClip* sound, float seconds);
    void DropBomb(const PropLook& bomb, float seconds, std::function<void(Vec3)> onLanding);
};
