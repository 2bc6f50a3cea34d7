#pragma once

#include "battle/units/battle_unit_controller.h"
#include "engine/drawing/sprite.h"
#include "records/battle/enemies.h"

class AutoAttackImplementation;
class EnemyAnimationExecutor;

// A zombie of either mode: how it looks, takes hits and dies. Each mode decides where it walks and what it
// attacks.
class HordeEnemyUnit : public BattleUnitController {
public:
    EnemyUnitModelSO* enemyModelSO = nullptr;
    IdleNumber atk = {2, 0};  // damage of one strike
    float speedEnemy = 0;     // world units a second

    void SetEnemyHorde(EnemyUnitModelSO& model, const std::vector<SkinStyleProbabilityData>& styles,
                       IdleNumber life, float speedMultiplier);

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    void DeathBehaviour() override;
    bool IsDead() const { return isDead; }

    // Makes the zombie stand still. Nothing can hurt it then.
    void StopAllBehaviours();
    void ContinueAllBehaviours();
    // Shows a crown above the life bar, for the boss whose death ends the level.
    void Crown();
    bool IsCrowned() const { return isCrowned; }
    // Shows or hides the mark of a zombie that is being shot at.
    void SetTargeted(bool isTargeted);

protected:
    // The zombie walks and attacks only while this returns true.
    bool IsAwake() const;
    void SetDirection(float side);
    // Creates what the zombie spits, at its mouth.
    AutoAttackImplementation& SpawnProjectile() const;

    Ref<EnemyAnimationExecutor> enemyAnimationExecutor;
    RoutineHandle strike;

private:
    void BuildBody(ModularZombieSkinSO& skin);
    Routine AppearSoundSequence();
    void FadeShadow(float alpha, float seconds);
    void Flinch();
    Routine DieSequence();

    Ref<Sprite> shadow, targetMark;
    bool isFrozen = false, isDead = false, isCrowned = false;
};
