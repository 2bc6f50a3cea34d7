#pragma once

#include "skills/skill_prop.h"

// What the prologue and the first fight put on the street.

extern const PropLook escortHelicopter, escortTank;

// A drawing of art/onboarding/ with its zero on `place`; 100 of its units are one of the world.
class Scenery : public Visual {
public:
    std::string picture;
    Color color;

    void Draw(Painter& painter) override;
};
Scenery& AddScenery(Object& parent, const std::string& picture, Vec3 place, int order, float size = 1);
