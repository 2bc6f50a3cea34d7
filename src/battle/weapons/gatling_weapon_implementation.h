#pragma once

#include "battle/weapons/continuous_weapon_implementation.h"

class WeaponUnitController;

// Rotating barrels that fire a bullet and eject a shell for every hit.
class GatlingWeaponImplementation : public ContinuousWeaponImplementation {
public:
    Template bulletShellPrefab;
    Ref<ParticleSystem> gatlingVFX;
    Ref<WeaponUnitController> weapon;  // on the same object

    void Start() override;

private:
    void Deal(const ContinuousImpact& impact, int shots) override;
    void ShowEffect() override;
    void HideEffect() override;
};
