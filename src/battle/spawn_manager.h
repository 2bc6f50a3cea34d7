#pragma once

#include <vector>

#include "battle/crowd.h"
#include "battle/units/enemy_controller.h"

// The wave engine of a battlefield, where the soldier, companions and skills find their targets. Zombies
// enter on the right, on four lanes, and walk to the left. An enemy is behind a line if its x is smaller.
class SpawnManager : public Component {
public:
    std::vector<Ref<BattleUnitController>> currentSpawnedEnemies;  // alive, in order of arrival
    Crowd crowd;                                                   // decides where the zombies halt

    // --- Places of the scene ---
    Ref<Object> allyBulletsTransform, enemyBulletsTransform;
    Ref<Object> noTargetPosition;              // what throwing skills aim at if there is no enemy
    Ref<Object> enemiesCanBeAttackedPosition;  // `CurrentSpawnedEnemies` lists the enemies past it

    Event<> OnDefeatedWave;       // the last live enemy of a wave was killed
    Event<bool> OnDefeatedEnemy;  // true if the enemy counts as the boss
    Event<> OnBossSpawned;
    Event<> OnDungeonBossDefeated;
    Event<> OnWaveZombieKilled;  // for ordinary waves; raised after the other events of the kill
    Event<> OnFirstGunTaken;     // the soldier has taken it from its dead carrier
    // The drop of a kill, already paid: where it happened, what was dropped, and how many icons fly.
    static Event<Vec3, std::shared_ptr<ResourceAmount>, int>& OnCommunicateResources();

    // --- Spawning ---

    // Spawns a wave for this position after `delay` seconds of game time. Its size is chosen immediately, but
    // its zombies are created in a later frame, and use the position as it is then.
    void CallSpawnEnemies(const GlobalLevelProgression& position, float delay);

    // Spawns the boss of the player's current stage: a single boss, a blockade or a swarm.
    void CallSpawnBoss();

    void CallSpawnZombieKing(EnemyUnitModelSO& boss);
    void CallSpawnBossRushBoss(EnemyUnitModelSO& boss, IdleNumber attack, IdleNumber health);
    EnemyController& CallSpawnGoldRushBoss(EnemyUnitModelSO& boss, IdleNumber health);
    void CallSpawnPrologueEnemies(GlobalLevelDifficultySO& difficulty,
                                  const std::vector<EnemyUnitModelSO*>& enemies, int amount, bool isBoss);
    void CallSpawnPrologueBoss(GlobalLevelDifficultySO& difficulty, EnemyUnitModelSO& boss);

    // Removes all enemies, without payment or events.
    void CleanTracks();

    // --- Targets ---

    // Returns all enemies within reach, even invincible ones.
    std::vector<Ref<BattleUnitController>> CurrentSpawnedEnemies() const;
    BattleUnitController* GiveFirstAvailableEnemyToAttack(Vec3 position) const;  // the nearest, or null
    int GiveAvailableEnemiesCountToAttack() const;
    int GiveAvailableEnemiesCountToStopMap() const;

    void Wake() override;

private:
    class Lanes;
    friend void BuildSpawner();
    void AddPlaces(Object& places);

    void SetUpNewWave(const GlobalLevelProgression& position);
    Routine SpawnEnemies(const GlobalLevelProgression& position, float delay);
    bool IsWaveOfTheGun(const GlobalLevelProgression& position) const;
    void SpawnGunCarrier(const GlobalLevelProgression& position, Vec3 place);
    void RemoveWaveZombie(BattleUnitController& zombie);
    void TakeGun(BattleUnitController& carrier);

    void SpawnBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position);
    void SpawnBlockadeBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position);
    void SpawnSwarmBoss(EnemyUnitModelSO& boss, const GlobalLevelProgression& position);

    EnemyController& CreateEnemy(const Prefab& prefab, Vec3 place, float size = 1);
    void Join(EnemyController& enemy);

    // Pays the drop, raises the events of a kill, and ends the wave after its last enemy.
    void RemoveEnemyBattleUnit(BattleUnitController& unit);
    void DefeatedWaveCheck();
    void RemoveDungeonBoss(BattleUnitController& unit);
    void Forget(const BattleUnitController& unit);
    void PayDrop(const std::shared_ptr<ResourceAmount>& drop);
    int CountBehind(const Ref<Object>& line) const;

    void FreezeEnemies();
    void ReleaseEnemies();

    std::vector<Ref<Object>> spawnTracks;  // the four lanes
    Ref<Object> bossPosition, bossRushPosition, goldRushBossPosition;
    int randomEnemiesAmount = 0;  // zombies in the wave; they share the stage's strength
};

void BuildSpawner();
