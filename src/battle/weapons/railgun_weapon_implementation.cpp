#include "battle/weapons/railgun_weapon_implementation.h"

#include "battle/weapons/shots.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "battle/weapons/weapon_unit_controller.h"
#include "visuals/player_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float chargeSeconds = 0.5f;
constexpr int beamWidths = 5;  // while the gun charges, the ray narrows in this many steps
constexpr float narrowStep = 0.04f;

}  // namespace

void RailgunWeaponImplementation::Wake() {
    ContinuousWeaponImplementation::Wake();
    weapon = GetObject().Get<WeaponUnitController>();
    narrowing.resize(beamStart.size());
    HideBeams();
}

void RailgunWeaponImplementation::Destroyed() {
    if (!beamStart.empty() && beamStart[0]) Destroy(*beamStart[0]->GetParent());
}

void RailgunWeaponImplementation::StartWeapon(PlayerAnimationExecutor& animation) {
    playerAnimationExecutor = animation;
    if (isRailgunStarted) return;
    isRailgunStarted = true;
    StopAllRoutines();
    HideBeams();
    StopOverheating();
}

// Shots that are already charging are still fired, unless the weapon restarts first. Their rays stay, unless
// the soldier lowers the gun.
void RailgunWeaponImplementation::StopWeapon(EndSound sound) {
    if (sound == EndSound::Silent) HideBeams();
    isRailgunStarted = false;
}

// --- A shot ---

void RailgunWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    if (enemy) StartRoutine(Shoot(impact, shots));
}

// A double or triple shot looks more powerful, but does the damage of a single one.
Routine RailgunWeaponImplementation::Shoot(ContinuousImpact impact, int shots) {
    ShowBeam(impact.muzzleIndex);
    co_await Seconds(chargeSeconds);
    // If the target died while the gun was charging, shoot at the next one.
    if (!enemy || enemy->isInvincible) {
        enemy = GetObject().GetInParents<WeaponBehaviourExecutor>()->enemyTargetUnit;
    }
    if (!enemy) co_return;
    PlayOneShotMiddle(endAudioClip);
    ShowFlash(muzzlePrefab, *muzzleList[impact.muzzleIndex]);
    playerAnimationExecutor->Shoot(1);
    if (auto* bullet = CreateBullet(weapon->bulletAttackPrefab[shots - 1], *impact.muzzlePoint)) {
        bullet->Attack(enemy.Get(), impact.attackDamage, impact.isCritical, bulletSpread);
    }
}

// The next shot from the same muzzle may begin before this ray has ended.
void RailgunWeaponImplementation::ShowBeam(int beam) {
    SetBeam(beam, true);
    LayLines();
    PlayOneShotMiddle(startAudioClip);
    narrowing[beam].Stop();
    narrowing[beam] = StartRoutine(NarrowBeam(beam));
}

Routine RailgunWeaponImplementation::NarrowBeam(int beam) {
    for (int width = beamWidths; width > 0; --width) {
        lineCenter[beam]->startWidth = lineCenter[beam]->endWidth = static_cast<float>(width) * narrowStep;
        co_await Seconds(chargeSeconds / beamWidths);
    }
    SetBeam(beam, false);
}

void RailgunWeaponImplementation::SetBeam(int beam, bool isSeen) {
    for (Object* part : {beamStart[beam].Get(), beamEnd[beam].Get(), &lineCenter[beam]->GetObject()}) {
        part->SetActive(isSeen);
    }
}

void RailgunWeaponImplementation::HideBeams() {
    for (int beam = 0; beam < static_cast<int>(beamStart.size()); ++beam) SetBeam(beam, false);
}

void RailgunWeaponImplementation::Update() { LayLines(); }

void RailgunWeaponImplementation::LayLines() {
    for (std::size_t i = 0; i < beamStart.size(); ++i) {
        beamStart[i]->SetWorldPosition(muzzleList[i]->GetWorldPosition());
        if (enemy) beamEnd[i]->SetWorldPosition(enemy->showParticlesPosition->GetWorldPosition());
        lineCenter[i]->points = {beamStart[i]->position.Flat(), beamEnd[i]->position.Flat()};
    }
}
