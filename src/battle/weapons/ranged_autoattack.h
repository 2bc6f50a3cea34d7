#pragma once

#include "battle/weapons/auto_attack_implementation.h"
#include "engine/objects/tween.h"

class AudioClip;
class ParticleSystem;

// The ordinary bullet, used by the soldier, his companions, skills and spitting zombies.
class RangedAutoattack : public AutoAttackImplementation {
public:
    float duration = 1;      // seconds of the longest flight
    float timeTrail = 0.5f;  // seconds that the trail stays after the impact
    bool isEnemyAttack = false;
    Ref<Object> bulletTransform;  // turns with the flight
    Ref<Object> shadowTransform;  // stays on the ground
    Ref<ParticleSystem> smokeTrailTransform;
    AudioClip* impactAudioClip = nullptr;
    Template hurtParticlesPrefab;

    IdleNumber attackDamage;
    bool isCritical = false;
    bool usedBullet = false;  // has hit, or is about to be removed
    ImpactSound impactSound = ImpactSound::Heard;
    float shadowHeight = 0;
    Vec2 oldPosition;

    void Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit, float offset,
                ImpactSound sound) override;
    void AttackPlayer(BattleEntityController& target, float jumpPower, IdleNumber damage,
                      bool isCriticalHit) override;
    void AttackPosition(Vec3 point, float jumpPower) override;
    void AttackBaseHordeDefense(const Object* base, float jumpPower, IdleNumber damage) override;

    void Start() override;

private:
    void Hit(const Ref<BattleEntityController>& target);
    void RemoveOnImpact();
    void LeaveTrail();
    Routine TurnWithFlight(float tick);
    void TurnTowards(Vec2 direction);

    Tween flight;
};
