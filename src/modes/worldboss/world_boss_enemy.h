#pragma once

#include "battle/units/battle_unit_controller.h"

class EnemyAnimationExecutor;
class EnemyUnitModelSO;
class WorldBossSO;

// The giant. Each time his life runs out, he gets more than before and hits harder. He walks up to one hero
// after another and beats them down.
class WorldBossEnemy : public BattleUnitController {
public:
    IdleNumber infiniteLifeFactor, infiniteAtkFactor;
    int timesDefeated = 0;
    IdleNumber totalDamageTaken;  // ranked on the leaderboard

    Event<> OnWorldBossUnitNotTarget;  // no hero is left standing

    // After `SetEnemyWorldBoss`, the giant shows off and is invincible until `StartFight`.
    void SetEnemyWorldBoss(const WorldBossSO& settings);
    void StartFight(std::vector<Ref<BattleUnitController>> party);

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override {}

private:
    void AddBody();
    Routine AppearSoundSequence();
    Routine Fight();
    bool SetTarget();  // returns whether he found a hero to attack
    Routine MoveTowardsTarget();
    void Flinch();
    void EmptyLife(IdleNumber damage);

    const EnemyUnitModelSO* enemyModelSO = nullptr;
    EnemyAnimationExecutor* enemyAnimationExecutor = nullptr;
    std::vector<Ref<BattleUnitController>> heroes;
};
