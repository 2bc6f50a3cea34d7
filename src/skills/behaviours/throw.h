#pragma once

#include "skills/skill_prop.h"

// Something that the soldier throws. It tumbles in the air. A reset only hides it, so it still explodes.
struct ThrowArc {
    const PropLook& look;
    Vec3 from, to;
    float height;
    int bounces = 1;
};
SkillProp& ThrowSequence(Component& owner, const ThrowArc& flight, std::function<void(Vec3)> onLanding);

// Returns the chest of the nearest enemy, moved by `shift`. If there is no enemy, returns a fixed place
// instead.
Vec3 FindLandingPlace(Vec3 shift = {});
