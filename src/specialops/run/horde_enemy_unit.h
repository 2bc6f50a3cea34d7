#pragma once

#include "battle/units/battle_unit_controller.h"
#include "engine/drawing/sprite.h"
#include "records/battle/enemies.h"

class AutoAttackImplementation;
class EnemyAnimationExecutor;

// A zombie of either mode: how it is dressed, takes hits and dies. Where it walks and whom it strikes is the
// mode's.
class HordeEnemyUnit : public BattleUnitController {
public:
    EnemyUnitModelSO* enemyModelSO = nullptr;
    IdleNumber atk = {2, 0};  // of one strike
    float speedEnemy = 0;     // world units a second

    void SetEnemyHorde(EnemyUnitModelSO& model, const std::vector<SkinStyleProbabilityData>& styles,
                       IdleNumber life, float speedMultiplier);

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    void DeathBehaviour() override;
    bool IsDead() const { return isDead; }

    // It stands, and cannot be hit.
    void StopAllBehaviours();
    void ContinueAllBehaviours();
    // His death ends the level, and all see it: he wears a crown over his life.
    void Crown();
    bool IsCrowned() const { return isCrowned; }
    // Shows the mark of those who are shot at.
    void SetTargeted(bool isTargeted);

protected:
    // Walking and striking go on only while this holds.
    bool IsAwake() const;
    void SetDirection(float side);
    // A gob of slime, waiting at its mouth.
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
