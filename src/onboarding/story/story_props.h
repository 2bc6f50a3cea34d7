#pragma once

#include "skills/skill_prop.h"

// Vehicles in the prologue and in the first fight.

extern const PropLook escortHelicopter, escortTank;

// A drawing from art/onboarding/ with its origin at `place`. 100 of its units are one world unit.
class Scenery : public Visual {
public:
    std::string picture;
    Color color;

    void Draw(Painter& painter) override;
};
Scenery& AddScenery(Object& parent, const std::string& picture, Vec3 place, int order, float size = 1);
