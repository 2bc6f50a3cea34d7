#pragma once

#include "specialops/run/horde_enemy_manager.h"

class HordeCharacterUnit;

// The zombies of a survival run: a steady trickle, and the waves that the clock starts. Wave 0 opens the run.
// Waves 1, 3 and 5 are hordes, 2 and 4 follow an elite, and 6 follows the boss.
class HordeSurvivalEnemyManager : public HordeEnemyManager {
public:
    int maxConcurrentEnemies = 100;  // with this many, only elites and the boss still arrive
    float passiveSpawnTime = 2;      // seconds
    int enemiesKilled = 0;

    void SpawnPassiveEnemies() { StartRoutine(PassiveEnemiesSpawn()); }
    void SpawnHordeEnemies(int wave) { StartRoutine(SpawnEnemiesSequence(wave)); }
    // If the soldier dies just as the last wave starts, the wave stops. Without its boss, the run could never
    // be won, so call this after the revive.
    void BringMissingBoss();
    void SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) override;
    void SetTargetedEnemies(const std::vector<HordeCharacterUnit*>& shooters) const;

private:
    Routine PassiveEnemiesSpawn();
    Routine SpawnEnemiesSequence(int wave);
    void SpawnOrdinary(Vec2 point, int tableOfWave);
    void SpawnLeader(Vec2 point, int wave);
    void ZombieDeath(HordeEnemyUnit& zombie) override;

    std::vector<Ref<HordeEnemyUnit>> elites;
    Ref<HordeEnemyUnit> finalBoss;
};
