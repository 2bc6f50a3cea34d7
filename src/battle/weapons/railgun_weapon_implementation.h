#pragma once

#include "battle/weapons/continuous_weapon_implementation.h"
#include "engine/drawing/line_visual.h"

class WeaponUnitController;

// Points a thin ray at its target while it charges, and then fires the bolt.
class RailgunWeaponImplementation : public ContinuousWeaponImplementation {
public:
    Template muzzlePrefab;
    // One entry for each muzzle. All rays are children of one object of their own, not of the weapon.
    std::vector<Ref<Object>> muzzleList, beamStart, beamEnd;
    std::vector<Ref<LineVisual>> lineCenter;
    Ref<WeaponUnitController> weapon;  // on the same object
    int currentMuzzleIndex = 0;
    bool isRailgunStarted = false;

    void Start() override;
    void Update() override;
    void Destroyed() override;

    void StartWeapon(PlayerAnimationExecutor& animation) override;
    void StopWeapon(EndSound sound) override;

private:
    void Deal(const ContinuousImpact& impact, int shots) override;
    Routine Shoot(ContinuousImpact impact, int shots);
    void ShowBeam(int beam);
    void HideBeam(int beam, EndSound sound);
    Routine NarrowBeam(int beam);
    void LayLines();
};
