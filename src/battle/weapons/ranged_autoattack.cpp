#include "battle/weapons/ranged_autoattack.h"

#include <algorithm>

#include "battle/map/dynamic_map_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/drawing/particle_system.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "widgets/sounds.h"

namespace {

constexpr float speed = 12;               // world units a second; faster if `duration` is too short
constexpr float shortestFlight = 0.001f;  // seconds
constexpr float hitDistance = 0.45f;      // from the middle of the target
constexpr float arcHeight = 1;
constexpr float turnSeconds = 0.05f, arcTurnSeconds = 0.025f;

float Distance(const Object& bullet, const Object& place) {
    return (bullet.GetWorldPosition() - place.GetWorldPosition()).Flat().Length();
}

}  // namespace

void RangedAutoattack::Start() {
    if (shadowTransform) shadowHeight = shadowTransform->GetWorldPosition().y;
}

// --- Four ways to fly ---

void RangedAutoattack::Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit,
                              float offset, ImpactSound sound) {
    if (!target) return Destroy(GetObject());
    attackDamage = damage;
    isCritical = isCriticalHit;
    impactSound = sound;

    const Object& center = *target->entityCenterPosition;
    const Vec3 aim = center.GetWorldPosition() + Vec3{0, RandomFloat(-3 * offset, 3 * offset), 0};
    duration = std::max(shortestFlight, std::min(duration, Distance(GetObject(), center) / speed));

    const float seconds = BattleSeconds(duration);
    flight = isJump ? tween::Jump(GetObject(), aim, arcHeight, 1, seconds)
                    : tween::Move(GetObject(), aim, seconds);
    const Ref<BattleEntityController> enemy = target;
    flight.SetEase(Ease::Linear)
        .OnUpdate([this, enemy] {
            if (!enemy || usedBullet) return;
            oldPosition = GetObject().GetWorldPosition().Flat();
            if (Distance(GetObject(), *enemy->entityCenterPosition) >= hitDistance) return;
            Hit(enemy);
            RemoveOnImpact();
        })
        .OnComplete([this, enemy] {
            if (enemy && !usedBullet) Hit(enemy);
            RemoveOnImpact();
        });
    TurnTowards((aim - GetObject().GetWorldPosition()).Flat());
    StartRoutine(TurnWithFlight(turnSeconds));
}

void RangedAutoattack::AttackPlayer(BattleEntityController& target, float jumpPower, IdleNumber damage,
                                    bool isCriticalHit) {
    attackDamage = damage;
    isCritical = isCriticalHit;
    const Vec3 aim = target.entityCenterPosition->GetWorldPosition();
    flight = tween::Jump(GetObject(), aim, jumpPower, 1, BattleSeconds(duration));
    flight.SetEase(Ease::Linear).OnComplete([this] {
        AllyController* soldier = PlayerBattleManager::GetSoldier();
        if (soldier && !usedBullet) soldier->TakeDamage(attackDamage, isCritical);
        RemoveOnImpact();
    });
    StartRoutine(TurnWithFlight(arcTurnSeconds));
}

void RangedAutoattack::AttackPosition(Vec3 point, float jumpPower) {
    flight = tween::Jump(GetObject(), point, jumpPower, 1, BattleSeconds(duration));
    flight.SetEase(Ease::Linear).OnComplete([this] { RemoveOnImpact(); });
    StartRoutine(TurnWithFlight(arcTurnSeconds));
}

void RangedAutoattack::AttackBaseHordeDefense(const Object* base, float jumpPower, IdleNumber damage) {
    if (!base) return Destroy(GetObject());
    attackDamage = damage;
    flight = tween::Jump(GetObject(), base->GetWorldPosition(), jumpPower, 1, duration);
    flight.SetEase(Ease::Linear).OnComplete([this] {
        if (!usedBullet) OnLanded.Raise(attackDamage);
        RemoveOnImpact();
    });
    StartRoutine(TurnWithFlight(arcTurnSeconds));
}

Routine RangedAutoattack::TurnWithFlight(float tick) {
    co_await Frames(1);
    oldPosition = GetObject().GetWorldPosition().Flat();
    while (true) {
        co_await Seconds(tick);
        const Vec2 position = GetObject().GetWorldPosition().Flat();
        TurnTowards(position - oldPosition);
        oldPosition = position;
        if (shadowTransform) {
            Vec3 shadow = shadowTransform->GetWorldPosition();
            shadow.y = shadowHeight;
            shadowTransform->SetWorldPosition(shadow);
        }
    }
}

void RangedAutoattack::TurnTowards(Vec2 direction) {
    if (!bulletTransform || direction.Length() < 0.00001f) return;
    // The bullet may be turned itself, so convert the direction to its own space.
    const Affine world = GetObject().ToWorld().Inverse();
    const Vec2 own = {world.xx * direction.x + world.xy * direction.y,
                      world.yx * direction.x + world.yy * direction.y};
    bulletTransform->angle = own.Angle();
}

// --- Impact ---

void RangedAutoattack::Hit(const Ref<BattleEntityController>& target) {
    usedBullet = true;
    if (!isEnemyAttack) OnPlayerBulletHitEnemy.Raise();
    if (target && !target->isInvincible) target->TakeDamage(attackDamage, isCritical);
}

void RangedAutoattack::RemoveOnImpact() {
    // If the hit has killed the soldier, this bullet is already destroyed.
    if (!IsAlive()) return;
    usedBullet = true;
    LeaveTrail();
    if (impactSound == ImpactSound::Heard) PlayOneShotImpacts(impactAudioClip);
    if (hurtParticlesPrefab) ScrollWithGround(Create(hurtParticlesPrefab, GetObject().GetWorldPosition()));
    flight.Kill();
    Destroy(GetObject());
}

void RangedAutoattack::LeaveTrail() {
    if (!smokeTrailTransform) return;
    Object& trail = smokeTrailTransform->GetObject();
    trail.SetParent(nullptr);
    ScrollWithGround(trail);
    smokeTrailTransform->Stop();
    DestroyAfter(trail, timeTrail);
}
