#include "battle/weapons/gatling_weapon_implementation.h"

#include "battle/spawn_manager.h"
#include "battle/weapons/shots.h"
#include "battle/weapons/weapon_unit_controller.h"
#include "engine/drawing/particle_system.h"
#include "visuals/player_animation_executor.h"

void GatlingWeaponImplementation::Start() { weapon = GetObject().Get<WeaponUnitController>(); }

void GatlingWeaponImplementation::ShowEffect() { gatlingVFX->Play(); }
void GatlingWeaponImplementation::HideEffect() { gatlingVFX->Stop(); }

void GatlingWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    playerAnimationExecutor->Shoot(1);
    const auto* spawner = Singleton<SpawnManager>::get();
    const bool isSomebodyInRange = spawner && spawner->GiveAvailableEnemiesCountToAttack() > 0;
    if (!enemy || !weapon || (shots > 1 && !isSomebodyInRange)) return;

    if (auto* bullet = CreateBullet(weapon->bulletAttackPrefab[shots - 1], *impact.muzzlePoint)) {
        const IdleNumber factor = {static_cast<float>(shots), 0};
        bullet->Attack(enemy.Get(), impact.attackDamage * factor, impact.isCritical, bulletSpread);
    }
    DropShell(bulletShellPrefab, weapon->shellPoint.Get(), impact.facing);
}
