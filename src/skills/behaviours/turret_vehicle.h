#pragma once

#include "skills/skill_implementation.h"

// A vehicle drives up, fires at the first enemy as often as its card says, and backs out.
class TurretVehicle : public ISkillImplementation {
protected:
    struct Sortie {
        const PropLook& look;
        const Sound& engine;
        Vec3 firingPlace;
        float cadence;  // seconds between shots
    };
    explicit TurretVehicle(const Sortie& sortie) : sortie(sortie) {}

    virtual void Arrive(SkillProp& /*vehicle*/) {}
    virtual void Shoot(SkillProp& vehicle, const EnemyRef& target, const SkillCast& cast) = 0;
    virtual void HoldFire() {}  // called when nobody is in range or the last shot is over

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;

    const Sortie sortie;
};
