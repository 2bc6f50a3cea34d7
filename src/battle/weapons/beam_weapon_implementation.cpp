#include "battle/weapons/beam_weapon_implementation.h"

#include <cmath>

#include "visuals/player_animation_executor.h"

namespace {

constexpr float hitSeconds = 0.1f;  // until the ray hurts
constexpr int archPieces = 8;
constexpr float stepSeconds = 0.02f;  // from one `PhysicsStep` to the next

std::vector<Vec2> Arch(Vec2 from, Vec2 to, float height) {
    std::vector<Vec2> points;
    for (int i = 0; i <= archPieces; ++i) {
        const float part = static_cast<float>(i) / archPieces;
        points.push_back(from + (to - from) * part + Vec2{0, height * std::sin(pi * part)});
    }
    return points;
}

}  // namespace

void BeamWeaponImplementation::Wake() {
    ContinuousWeaponImplementation::Wake();
    muzzle = GetObject().FindChild("Muzzle");
    HideEffect();
}

// The beam is not a child of the weapon, so it is not destroyed with it.
void BeamWeaponImplementation::Destroyed() {
    if (beamStart) Destroy(*beamStart->GetParent());
}

void BeamWeaponImplementation::ShowEffect() {
    if (beamStart->IsActiveItself()) return;
    beamStart->SetActive(true);
    beamEnd->SetActive(true);
    lineCenter->GetObject().SetActive(true);
}

void BeamWeaponImplementation::HideEffect() {
    for (const Ref<Object>& end : {beamStart, beamEnd}) end->SetActive(false);
    for (const Ref<LineVisual>& line : {lineCenter, lineUpper, lineLower}) line->GetObject().SetActive(false);
}

void BeamWeaponImplementation::Deal(const ContinuousImpact& impact, int shots) {
    enemy = impact.enemyToHit;
    lineCenter->GetObject().SetActive(shots != 2);
    lineUpper->GetObject().SetActive(shots != 1);
    lineLower->GetObject().SetActive(shots != 1);
    LayLines();
    playerAnimationExecutor->Shoot(1);
    const IdleNumber factor = {static_cast<float>(shots), 0};
    if (enemy) StartRoutine(HitSoon(impact.attackDamage * factor, impact.isCritical));
}

// Hurts the enemy that is in the ray by then.
Routine BeamWeaponImplementation::HitSoon(IdleNumber damage, bool isCritical) {
    co_await Seconds(hitSeconds);
    if (enemy) enemy->TakeDamage(damage, isCritical);
}

void BeamWeaponImplementation::Update() {
    if (isWeaponStarted) LayLines();
}

void BeamWeaponImplementation::LayLines() {
    beamStart->SetWorldPosition(muzzle->GetWorldPosition());
    if (enemy) beamEnd->SetWorldPosition(enemy->showParticlesPosition->GetWorldPosition());
    const Vec2 from = beamStart->position.Flat(), to = beamEnd->position.Flat();
    lineCenter->points = {from, to};
    lineUpper->points = Arch(from, to, bulge);
    lineLower->points = Arch(from, to, -bulge);
}

// Flickers equally fast on every display.
void BeamWeaponImplementation::PhysicsStep() {
    if (!isWeaponStarted || textures.empty()) return;
    fpsCounter += stepSeconds;
    if (fpsCounter < 1 / fps) return;
    fpsCounter = 0;
    animStep = (animStep + 1) % static_cast<int>(textures.size());
    for (const Ref<LineVisual>& line : {lineCenter, lineUpper, lineLower}) line->picture = textures[animStep];
}
