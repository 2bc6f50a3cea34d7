#pragma once

#include "skills/skill_implementation.h"

// A vehicle parks beside the soldier, fires at the first enemy as often as its card says, and backs out.
class TurretVehicle : public ISkillImplementation {
protected:
    struct Sortie {
        const PropLook& look;
        const Sound& engine;
        Vec3 firingPlace;
        float cadence;  // seconds from shot to shot
    };
    explicit TurretVehicle(const Sortie& sortie) : sortie(sortie) {}

    virtual void Arrive(SkillProp& /*vehicle*/) {}
    virtual void Shoot(SkillProp& vehicle, const EnemyRef& target, const SkillCast& cast) = 0;
    virtual void HoldFire() {}  // nobody is in reach, or the shots are spent

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;

    const Sortie sortie;
};
