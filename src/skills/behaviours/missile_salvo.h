#pragma once

#include "skills/skill_implementation.h"

// Eight missiles come down one after the other, all over the enemies' half of the road.
class MissileSalvo : public ISkillImplementation {
protected:
    // From its place in the sky. `slant`: how far to the left of its landing place that lies.
    void Launch(const PropLook& missile, Vec3 ground, float slant, float seconds,
                std::function<void(Vec3)> onLanding) {
        const Vec3 sky = {ground.x - slant, skyHeight, 0};
        SkillProp& prop = AddProp(*this, missile, sky);
        prop.tilt = (ground - sky).Flat().Angle();
        prop.Strike(prop.MoveTo(ground, BattleSeconds(seconds), Ease::Linear), std::move(onLanding));
    }

    static constexpr float skyHeight = FightPlace(0, -80).y;
    static constexpr Vec3 landPositions[] = {
        FightPlace(580, 600), FightPlace(800, 690), FightPlace(690, 545), FightPlace(960, 610),
        FightPlace(620, 700), FightPlace(870, 550), FightPlace(740, 630), FightPlace(940, 700),
    };
};
