#include "battle/weapons/flame_thrower_weapon_implementation.h"

namespace {

constexpr float burnSeconds = 0.1f;  // until the fire reaches the enemy
constexpr float flameSeconds = 1, impactSeconds = 1.5f;
constexpr float flameWidths[] = {5, 7.5f, 10};  // of one, two and three shots
constexpr float aimlessLength = 4;              // world units

}  // namespace

void FlameThrowerWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    // A child of the muzzle, or a running soldier would leave the flame behind. It burns along the barrel,
    // which may still be turning to the enemy.
    Object& flame = Create("Flame", impact.muzzlePoint.Get(), flameVFX);
    const Vec2 target = enemy ? impact.muzzlePoint->ToWorld().Inverse() *
                                    enemy->entityCenterPosition->GetWorldPosition().Flat()
                              : Vec2{aimlessLength, 0};
    flame.scale = {target.Length(), flameWidths[shots - 1]};
    DestroyAfter(flame, flameSeconds);
    const IdleNumber factor = {static_cast<float>(shots), 0};
    if (enemy) StartRoutine(BurnSoon(impact.attackDamage * factor, impact.isCritical));
}

Routine FlameThrowerWeaponImplementation::BurnSoon(IdleNumber damage, bool isCritical) {
    co_await Seconds(burnSeconds);
    if (!enemy) co_return;
    if (impactVFXPrefab) {
        DestroyAfter(Create(impactVFXPrefab, enemy->entityCenterPosition->GetWorldPosition()), impactSeconds);
    }
    enemy->TakeDamage(damage, isCritical);
}
