#pragma once

#include "skills/skill_implementation.h"

// A vehicle passes behind the soldier, swerves, and runs down all enemies at once.
class VehicleCharge : public ISkillImplementation {
protected:
    VehicleCharge(const PropLook& look, const SkillEffect& onEachEnemy)
        : look(look), onEachEnemy(onEachEnemy) {}

    // What each vehicle does at the three moments of its charge.
    virtual void Enter(SkillProp& vehicle) = 0;
    virtual void WindUp(SkillProp& vehicle) = 0;  // 0.7 seconds before it strikes
    virtual void Strike(SkillProp& vehicle) = 0;

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;

    const PropLook& look;
    const SkillEffect& onEachEnemy;
};
