#include "battle/weapons/flame_thrower_weapon_implementation.h"

namespace {

constexpr float burnSeconds = 0.1f;  // until the fire reaches the enemy
constexpr float flameSeconds = 1, impactSeconds = 1.5f;
constexpr float flameWidths[] = {5, 7.5f, 10};  // of one, two and three shots
constexpr float aimlessLength = 4;              // world units

}  // namespace

void FlameThrowerWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    const Vec3 from = impact.muzzlePoint->GetWorldPosition();
    const Vec3 way = enemy ? enemy->entityCenterPosition->GetWorldPosition() - from
                           : Vec3{impact.facing == Facing::Right ? aimlessLength : -aimlessLength, 0, 0};
    Object& flame = Create(flameVFX, from);
    flame.angle = way.Flat().Angle();
    flame.scale = {way.Flat().Length(), flameWidths[shots - 1]};
    DestroyAfter(flame, flameSeconds);
    StartRoutine(KeepAtMuzzle(flame, impact.muzzlePoint));
    const IdleNumber factor = {static_cast<float>(shots), 0};
    if (enemy) StartRoutine(BurnSoon(impact.attackDamage * factor, impact.isCritical));
}

// Otherwise, a running soldier would leave the flame behind.
Routine FlameThrowerWeaponImplementation::KeepAtMuzzle(Ref<Object> flame, Ref<Object> muzzle) {
    for (; flame && muzzle; co_await Frames(1)) flame->SetWorldPosition(muzzle->GetWorldPosition());
}

Routine FlameThrowerWeaponImplementation::BurnSoon(IdleNumber damage, bool isCritical) {
    co_await Seconds(burnSeconds);
    if (!enemy) co_return;
    if (impactVFXPrefab) {
        DestroyAfter(Create(impactVFXPrefab, enemy->entityCenterPosition->GetWorldPosition()), impactSeconds);
    }
    enemy->TakeDamage(damage, isCritical);
}
