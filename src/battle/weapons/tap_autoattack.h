#pragma once

#include "battle/weapons/auto_attack_implementation.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/tween.h"

// The bullet of a tap. It hurts the first enemy it touches, or its target on arrival. Without a target, it
// waits where the finger was until an enemy runs into it, or until it has burnt out.
class TapAutoattack : public AutoAttackImplementation {
public:
    float duration = 0.25f;  // seconds of the flight
    float secondsToDestroy = 3;
    Template hitParticles;
    Ref<Sprite> picture;

    IdleNumber attackDamage;
    bool isCritical = false;
    bool bulletUsed = false;

    void Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit, float offset,
                ImpactSound sound) override;
    // Taps only hit enemies.
    void AttackPlayer(BattleEntityController&, float, IdleNumber, bool) override {}
    void AttackPosition(Vec3, float) override {}
    void AttackBaseHordeDefense(const Object*, float, IdleNumber) override {}

    void Touched(Component& other) override;

private:
    void Wait();
    void Hit(BattleEntityController& enemy);
    void RemoveLater();

    Tween flight;
};
