#pragma once

#include "skills/skill_implementation.h"

// Eight missiles come down one after another, all over the part of the road where the enemies are.
class MissileSalvo : public ISkillImplementation {
protected:
    // Launches a missile from the sky. `slant` is how far to the left of its landing place it starts.
    void Launch(const PropLook& missile, Vec3 ground, float slant, float seconds,
                std::function<void(Vec3)> onLanding) {
        const Vec3 sky = {ground.x - slant, skyHeight, 0};
        SkillProp& prop = AddProp(*this, missile, sky);
        prop.tilt = (ground - sky).Flat().Angle();
        prop.Strike(prop.MoveTo(ground, BattleSeconds(seconds), Ease::Linear), std::move(onLanding));
    }

    static constexpr float skyHeight = FightPlace(0, -80).y;

    static Vec3 FindLanding(Vec2 place) { return {FindCrowdedRoad().At(place.x), place.y, 0}; }
    // Where missiles land: x is a share of the crowded road, y a height on it.
    static constexpr Vec2 landPositions[] = {{0, 0.3f},  {0.6f, -0.9f}, {0.3f, 1},     {1, 0.2f},
                                             {0.1f, -1}, {0.75f, 0.9f}, {0.4f, -0.1f}, {0.95f, -1}};
};
