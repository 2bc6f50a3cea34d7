#pragma once

#include "skills/skill_implementation.h"

// A vehicle passes behind the soldier, swerves, and runs down all enemies at once. If it enters from behind
// the enemies, it only strikes and then backs out, so that it does not run down the soldier.
class VehicleCharge : public ISkillImplementation {
protected:
    // `reach` is the distance from the vehicle's middle to the part that strikes.
    VehicleCharge(const PropLook& look, float reach, const SkillEffect& onEachEnemy)
        : look(look), reach(reach), onEachEnemy(onEachEnemy) {}

    // What each vehicle does at the three moments of its charge.
    virtual void Enter(SkillProp& vehicle) = 0;
    virtual void WindUp(SkillProp& vehicle) = 0;  // 0.7 seconds before it strikes
    virtual void Strike(SkillProp& vehicle) = 0;

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;

    const PropLook& look;
    const float reach;
    const SkillEffect& onEachEnemy;
};
