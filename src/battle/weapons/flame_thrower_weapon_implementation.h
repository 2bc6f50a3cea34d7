#pragma once

#include "battle/weapons/continuous_weapon_implementation.h"

// Tongues of fire, one for each hit.
class FlameThrowerWeaponImplementation : public ContinuousWeaponImplementation {
public:
    Template impactVFXPrefab;
    Template flameVFX;  // one unit long, a fifth of a unit high, pointing to the right

private:
    void Deal(const ContinuousImpact& impact, int shots) override;
    Routine BurnSoon(IdleNumber damage, bool isCritical);
};
