#pragma once

#include "battle/weapons/continuous_weapon_implementation.h"
#include "engine/drawing/line_visual.h"

class WeaponUnitController;

// Charges a thin ray on its target, and then lets the bolt go.
class RailgunWeaponImplementation : public ContinuousWeaponImplementation {
public:
    Template muzzlePrefab;
    // One entry for each muzzle. The rays stand in the world, below one object.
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
