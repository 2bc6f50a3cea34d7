#pragma once

#include "battle/units/battle_unit_controller.h"

class EnemyAnimationExecutor;
class EnemyUnitModelSO;
class WorldBossSO;

// The giant. His life comes back each time it is emptied, larger, and he hits harder. He walks up to one
// hero after the other and beats him down.
class WorldBossEnemy : public BattleUnitController {
public:
    IdleNumber infiniteLifeFactor, infiniteAtkFactor;
    int timesDefeated = 0;
    IdleNumber totalDamageTaken;  // what the leaderboard ranks

    Event<> OnWorldBossUnitNotTarget;  // nobody is left standing

    // He shows off, invincible, until he is let loose.
    void SetEnemyWorldBoss(const WorldBossSO& settings);
    void StartFight(std::vector<Ref<BattleUnitController>> party);

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override {}

private:
    void AddBody();
    Routine AppearSoundSequence();
    Routine Fight();
    bool SetTarget();  // answers whether he found one
    Routine MoveTowardsTarget();
    void Flinch();
    void EmptyLife(IdleNumber damage);

    const EnemyUnitModelSO* enemyModelSO = nullptr;
    EnemyAnimationExecutor* enemyAnimationExecutor = nullptr;
    std::vector<Ref<BattleUnitController>> heroes;
};
