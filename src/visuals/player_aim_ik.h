#pragma once

#include "engine/figures/world_figure.h"

class AimingUnit;
class AnimationConstraintSO;
class WeaponAnimationSO;

// Makes a soldier aim at his target: his weapon and, to a lesser extent, his body follow the aim point.
class PlayerAimIK : public Component {
public:
    Ref<WorldFigure> skeletonAnimation;
    const AnimationConstraintSO* currentAnimationConstraintSO = nullptr;  // how the soldier bends to aim
    bool canShot = true;          // the weapon fires only while this is set
    bool aimingMovement = false;  // the aim point glides to a new target instead of jumping

    void SetCurrentWeaponAnimation(WeaponAnimationSO* weaponAnimation);
    void ForceAimingMovement() { aimingMovement = true; }

    void Start() override;

private:
    void Aim();
    void FollowTarget(Vec3 target);
    void BendBody(const Object& soldier, Vec3 aimPoint);

    Ref<Object> aimTransform;                      // the aim point
    AimingUnit* battleEntityController = nullptr;  // found above this object
    WeaponAnimationSO* currentWeaponAnimationSO = nullptr;
    Vec3 defaultPosition;
    bool isAfterShoot = false;  // the last update had a target
    int bone = -1;
    Figure::Mix* gunMovementConstraint = nullptr;
    Figure::Mix* torsoRotationConstraint = nullptr;
};
