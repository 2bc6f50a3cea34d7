#include "battle/weapons/tap_autoattack.h"

#include "battle/map/dynamic_map_manager.h"
#include "battle/units/enemy_controller.h"

namespace {

constexpr float emberSize = 0.6f, emberPulseSeconds = 0.4f;
constexpr int emberPulses = 25;  // each pulse shrinks the ember, or restores its full size

}  // namespace

void TapAutoattack::Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit,
                           float /*offset*/, ImpactSound /*sound*/) {
    attackDamage = damage;
    isCritical = isCriticalHit;
    if (!target) return Wait();
    const Vec3 aim = target->showParticlesPosition->GetWorldPosition();
    const Vec3 way = aim - GetObject().GetWorldPosition();
    GetObject().angle = way.Flat().Angle();
    flight = tween::Move(GetObject(), aim, duration);
    const Ref<BattleEntityController> enemy = target;
    flight.SetEase(Ease::Linear).OnComplete([this, enemy] {
        if (enemy) {
            Hit(*enemy);
        } else {
            ScrollWithGround(GetObject());  // it stays where the blockade was
        }
        RemoveLater();
    });
}

// The bullet glows for a while and then burns out, so that no flames stay in the sky for ever.
void TapAutoattack::Wait() {
    flight = tween::Scale(GetObject(), emberSize, emberPulseSeconds);
    flight.Yoyo(emberPulses).OnComplete([this] {
        flight = tween::Scale(GetObject(), 0, emberPulseSeconds);
        flight.OnComplete([this] { Destroy(GetObject()); });
    });
}

void TapAutoattack::Touched(Component& other) {
    auto* enemy = other.GetObject().GetInParents<EnemyController>();
    if (!enemy) return;
    flight.Kill();
    Hit(*enemy);
    RemoveLater();
}

void TapAutoattack::Hit(BattleEntityController& enemy) {
    const Vec3 place = enemy.showParticlesPosition->GetWorldPosition();
    if (!bulletUsed) {
        bulletUsed = true;
        if (picture) picture->SetEnabled(false);
        OnPlayerTapBulletHitEnemy.Raise();
        enemy.TakeDamage(attackDamage, isCritical);
    }
    if (hitParticles) Create(hitParticles, place);
}

void TapAutoattack::RemoveLater() { DestroyAfter(GetObject(), secondsToDestroy); }
