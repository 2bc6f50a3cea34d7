#pragma once

#include <string>

#include "engine/figures/world_figure.h"

class AimingUnit;
class AnimationConstraintSO;
class WeaponAnimationSO;

// Points a soldier at his target: his weapon and, less so, his body follow the aim point.
class PlayerAimIK : public Component {
public:
    Ref<Object> aimTransform;  // the aim point; made when nobody sets it
    std::string boneName = "aim";
    Ref<WorldFigure> skeletonAnimation;
    AimingUnit* battleEntityController = nullptr;  // found above when nobody sets it
    Ref<Object> DebugHitmarker;
    WeaponAnimationSO* currentWeaponAnimationSO = nullptr;
    const AnimationConstraintSO* currentAnimationConstraintSO = nullptr;
    Vec3 defaultPosition;
    Vec3 targetPosition;
    bool isAfterShoot = false;  // the last update had a target
    Vec3 currentDirection;
    float currentAngleToAim = 0;  // degrees from straight up, counter-clockwise
    bool EnableCharacterAimConstraints = false;
    bool canShot = true;          // the weapon fires only while this is set
    bool aimingMovement = false;  // the aim point glides to a new target instead of jumping

    void SetCurrentWeaponAnimation(WeaponAnimationSO* weaponAnimation, bool enableConstraints);
    void ForceAimingMovement() { aimingMovement = true; }

    void Start() override;

private:
    void Aim();
    void FollowTarget(Vec3 target);
    void BendBody(const Object& soldier, Vec3 aimPoint);

    int bone = -1;
    Figure::Mix* gunMovementConstraint = nullptr;
    Figure::Mix* torsoRotationConstraint = nullptr;
};
