#pragma once

#include "skills/skill_prop.h"

// What the soldier throws. It tumbles on its way, and a reset only hides it: it explodes all the same.
struct ThrowArc {
    const PropLook& look;
    Vec3 from, to;
    float height;
    int bounces = 1;
};
SkillProp& ThrowSequence(Component& owner, const ThrowArc& flight, std::function<void(Vec3)> onLanding);

// The chest of the nearest enemy, moved by `shift`; or the place for throws at nobody.
Vec3 FindLandingPlace(Vec3 shift = {});
