#include "battle/weapons/railgun_weapon_implementation.h"

#include "battle/weapons/shots.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "battle/weapons/weapon_unit_controller.h"
#include "visuals/player_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float chargeSeconds = 0.5f;
constexpr int beamWidths = 5;  // the ray narrows in this many steps, until it is gone
constexpr float narrowStep = 0.04f, narrowSeconds = 0.1f;

}  // namespace

void RailgunWeaponImplementation::Start() {
    weapon = GetObject().Get<WeaponUnitController>();
    StopWeapon(EndSound::Silent);
}

void RailgunWeaponImplementation::Destroyed() {
    if (!beamStart.empty() && beamStart[0]) Destroy(*beamStart[0]->GetParent());
}

void RailgunWeaponImplementation::StartWeapon(PlayerAnimationExecutor& animation) {
    playerAnimationExecutor = animation;
    if (isRailgunStarted) return;
    isRailgunStarted = true;
    StopAllRoutines();
    StopOverheating();
}

// Does not stop shots that are already charging.
void RailgunWeaponImplementation::StopWeapon(EndSound sound) {
    for (int beam = 0; beam < static_cast<int>(beamStart.size()); ++beam) HideBeam(beam, sound);
    isRailgunStarted = false;
}

// --- A shot ---

void RailgunWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    currentMuzzleIndex = impact.muzzleIndex;
    if (enemy) StartRoutine(Shoot(impact, shots));
}

// A double or triple shot looks more powerful, but does the damage of a single one.
Routine RailgunWeaponImplementation::Shoot(ContinuousImpact impact, int shots) {
    ShowBeam(currentMuzzleIndex);
    co_await Seconds(chargeSeconds);
    HideBeam(currentMuzzleIndex, EndSound::Heard);
    ShowFlash(muzzlePrefab, *muzzleList[currentMuzzleIndex]);
    playerAnimationExecutor->Shoot(1);
    // If the target died while the gun was charging, shoot at the next one.
    if (!enemy || enemy->isInvincible) {
        enemy = GetObject().GetInParents<WeaponBehaviourExecutor>()->enemyTargetUnit;
    }
    if (!enemy) co_return;
    if (auto* bullet = CreateBullet(weapon->bulletAttackPrefab[shots - 1], *impact.muzzlePoint)) {
        bullet->Attack(enemy.Get(), impact.attackDamage, impact.isCritical, bulletSpread);
    }
}

void RailgunWeaponImplementation::ShowBeam(int beam) {
    if (beamStart[beam]->IsActiveItself()) return;
    beamStart[beam]->SetActive(true);
    beamEnd[beam]->SetActive(true);
    lineCenter[beam]->GetObject().SetActive(true);
    LayLines();
    PlayOneShotMiddle(startAudioClip);
    StartRoutine(NarrowBeam(beam));
}

void RailgunWeaponImplementation::HideBeam(int beam, EndSound sound) {
    if (!beamStart[beam]->IsActiveItself()) return;
    beamStart[beam]->SetActive(false);
    beamEnd[beam]->SetActive(false);
    lineCenter[beam]->GetObject().SetActive(false);
    if (sound == EndSound::Heard) PlayOneShotMiddle(endAudioClip);
}

Routine RailgunWeaponImplementation::NarrowBeam(int beam) {
    for (int width = beamWidths; width >= 0; --width) {
        lineCenter[beam]->startWidth = lineCenter[beam]->endWidth = static_cast<float>(width) * narrowStep;
        co_await Seconds(narrowSeconds);
    }
}

void RailgunWeaponImplementation::Update() { LayLines(); }

void RailgunWeaponImplementation::LayLines() {
    for (std::size_t i = 0; i < beamStart.size(); ++i) {
        beamStart[i]->SetWorldPosition(muzzleList[i]->GetWorldPosition());
        if (enemy) beamEnd[i]->SetWorldPosition(enemy->showParticlesPosition->GetWorldPosition());
        lineCenter[i]->points = {beamStart[i]->position.Flat(), beamEnd[i]->position.Flat()};
    }
}
