#pragma once

#include "specialops/defense/base.h"
#include "specialops/run/horde_enemy_manager.h"

// Sends the waves of a defense run: batches from all sides, and in the last wave from one side, behind the
// boss.
class HordeDefenseEnemyManager : public HordeEnemyManager {
public:
    int enemiesWaveToKill = 0;

    // Starts this wave, in place of one that is still arriving.
    void SpawnHordeEnemies(int wave);
    void SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) override;

private:
    Routine SpawnEnemiesSequence(int wave);
    void Spawn(EnemyUnitModelSO& model, Vec2 place, Vec2 reachPosition, IdleNumber life, Rank rank);
    void ZombieDeath(HordeEnemyUnit& zombie) override;
};
