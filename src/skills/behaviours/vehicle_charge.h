#pragma once

#include "skills/skill_implementation.h"

// A vehicle passes behind the soldier, swerves, and runs down all enemies at once.
class VehicleCharge : public ISkillImplementation {
protected:
    VehicleCharge(const Look& look, const Effect& onEachEnemy) : look(look), onEachEnemy(onEachEnemy) {}

    // What each vehicle does at the three moments of its charge.
    virtual void Enter(Prop& vehicle) = 0;
    virtual void WindUp(Prop& vehicle) = 0;  // 0.7 seconds before it strikes
    virtual void Strike(Prop& vehicle) = 0;

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;

    const Look& look;
    const Effect& onEachEnemy;
};
