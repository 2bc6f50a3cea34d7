#pragma once

#include "specialops/defense/base.h"
#include "specialops/run/horde_enemy_manager.h"

// Fills the waves of a defense: batches from all sides, and in the last wave from one, behind the boss.
class HordeDefenseEnemyManager : public HordeEnemyManager {
public:
    int enemiesWaveToKill = 0;

    // In place of a wave that is still coming.
    void SpawnHordeEnemies(int wave);
    void SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) override;

private:
    Routine SpawnEnemiesSequence(int wave);
    void Spawn(EnemyUnitModelSO& model, Vec2 place, Vec2 reachPosition, IdleNumber life, Rank rank);
    void ZombieDeath(HordeEnemyUnit& zombie) override;
};
