#include "battle/weapons/tap_autoattack.h"

#include "battle/units/enemy_controller.h"

namespace {

constexpr float secondsToBurnOut = 0.6f;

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
        if (enemy) Hit(*enemy);
        RemoveLater();
    });
}

// Burns out, so that no flames hang in the sky; who runs into it is still hurt.
void TapAutoattack::Wait() {
    if (picture) tween::To(*picture, &Sprite::color, picture->color.WithAlpha(0), secondsToBurnOut);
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
