#include "visuals/player_aim_ik.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/tween.h"
#include "records/battle/aiming_unit.h"
#include "records/visuals/figure_animations.h"

namespace {

constexpr float glideSpeed = 15;    // speed of the aim point, as a multiple of the remaining distance
constexpr float readyDistance = 2;  // world units from aim to target; below this, the soldier can fire
constexpr float returnTime = 0.5f;  // seconds back to the resting point
constexpr float percent = 0.01f;

// Degrees from the object's up direction, counter-clockwise positive.
float AngleFromUp(const Object& object, Vec3 direction) {
    const Affine toWorld = object.ToWorld();
    const Vec2 up = {toWorld.xy, toWorld.yy};
    const Vec2 fromUp = {up.x * direction.x + up.y * direction.y, up.x * direction.y - up.y * direction.x};
    return fromUp.Angle();
}

}  // namespace

void PlayerAimIK::Start() {
    if (!skeletonAnimation) skeletonAnimation = GetObject().GetInChildren<WorldFigure>();
    if (!battleEntityController) battleEntityController = GetObject().GetInParents<AimingUnit>();
    if (!skeletonAnimation) return;
    Figure& figure = skeletonAnimation->figure;
    bone = figure.GetModel().FindBone("aim");
    if (bone < 0) return;
    const Vec2 rest = figure.GetBonePosition(bone);
    defaultPosition = {rest.x, rest.y, 0};

    aimTransform = Create("Aim", &skeletonAnimation->GetObject());
    aimTransform->position = defaultPosition;
    gunMovementConstraint = figure.FindMix("GunMovement-Constraint");
    torsoRotationConstraint = figure.FindMix("TorsoRotation-Constraint");
    figure.OnAim.Add(*this, &PlayerAimIK::Aim);
}

void PlayerAimIK::SetCurrentWeaponAnimation(WeaponAnimationSO* weaponAnimation) {
    currentWeaponAnimationSO = weaponAnimation;
    if (!battleEntityController) battleEntityController = GetObject().GetInParents<AimingUnit>();
    if (!battleEntityController) return;
    if (const auto* limits = battleEntityController->GetAnimationConstraint()) {
        currentAnimationConstraintSO = limits;
    }
}

void PlayerAimIK::Aim() {
    if (!aimTransform || !skeletonAnimation) return;
    if (battleEntityController && !battleEntityController->GetCharacterObject()) return;

    const Object* target = battleEntityController ? battleEntityController->GetTargetCenter() : nullptr;
    if (target) {
        FollowTarget(target->GetWorldPosition());
    } else if (isAfterShoot) {
        tween::MoveLocal(*aimTransform, defaultPosition, returnTime);
        isAfterShoot = false;
    }

    const Object& soldier = skeletonAnimation->GetObject();
    const Vec3 aimPoint = aimTransform->GetWorldPosition();
    const Vec2 inSoldier = soldier.ToWorld().Inverse() * aimPoint.Flat();
    skeletonAnimation->figure.SetBonePosition(bone, inSoldier);
    if (currentWeaponAnimationSO) BendBody(soldier, aimPoint);
}

void PlayerAimIK::FollowTarget(Vec3 target) {
    // Stop a glide back to the resting point: it would pull the aim point away from the target.
    if (!isAfterShoot) tween::Kill(*aimTransform);
    isAfterShoot = true;
    const Vec3 from = aimTransform->GetWorldPosition();
    const float part = aimingMovement ? std::clamp(Now().frameSeconds * glideSpeed, 0.f, 1.f) : 1;
    const Vec3 aimPoint = from + (target - from) * part;
    aimTransform->SetWorldPosition(aimPoint);
    canShot = !aimingMovement || (target - aimPoint).Length() < readyDistance;
}

void PlayerAimIK::BendBody(const Object& soldier, Vec3 aimPoint) {
    if (!currentAnimationConstraintSO || !gunMovementConstraint || !torsoRotationConstraint) return;
    const float angle = AngleFromUp(soldier, aimPoint - soldier.GetWorldPosition());
    const auto& limits = currentAnimationConstraintSO->GetLimits(currentWeaponAnimationSO);
    if (limits.RightUp <= angle && angle <= limits.LeftUp) {
        *gunMovementConstraint = {Vec2{limits.UpX, limits.UpY} * percent, limits.UpWeaponRotation * percent};
        torsoRotationConstraint->angle = limits.UpTorsoRotation * percent;
    } else if (angle >= limits.LeftDown || angle <= limits.RightDown) {
        *gunMovementConstraint = {Vec2{limits.DownX, limits.DownY} * percent,
                                  limits.DownWeaponRotation * percent};
        torsoRotationConstraint->angle = limits.DownTorsoRotation * percent;
    } else {
        *gunMovementConstraint = {{}, currentAnimationConstraintSO->WeaponRotation * percent};
        torsoRotationConstraint->angle = currentAnimationConstraintSO->TorsoRotation * percent;
    }
}
