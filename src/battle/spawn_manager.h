#pragma once

#include <vector>

#include "battle/crowd.h"
#include "battle/units/enemy_controller.h"

// The wave engine of every battle, and the one source of targets. Zombies come in on the right, on four
// lanes, and walk to the left; a line is behind an enemy whose x is smaller.
class SpawnManager : public Component {
public:
    std::vector<Ref<BattleUnitController>> currentSpawnedEnemies;  // alive, in the order of their coming
    Crowd crowd;                                                   // who halts where

    // --- Places of the scene ---
    Ref<Object> allyBulletsTransform, enemyBulletsTransform;
    Ref<Object> noTargetPosition;              // what throwing skills aim at when nobody is there
    Ref<Object> enemiesCanBeAttackedPosition;  // the line of `CurrentSpawnedEnemies`

    Event<> OnDefeatedWave;       // the last live enemy was killed
    Event<bool> OnDefeatedEnemy;  // whether it counts as the boss
    Event<> OnBossSpawned;
    Event<> OnDungeonBossDefeated;
    Event<> OnWaveZombieKilled;  // one of an ordinary wave, after all else that his death brings
    Event<> OnFirstGunTaken;     // its carrier has fallen, and the soldier has learned how to fight
    // A kill's drop, already in the wallet: where, what, and how many icons fly.
    static Event<Vec3, std::shared_ptr<ResourceAmount>, int>& OnCommunicateResources();

    // --- Spawning ---

    // A wave of this position after `delay` seconds of game time. Its size is drawn at once; its zombies come
    // in a later frame and see the position as it is then.
    void CallSpawnEnemies(const GlobalLevelProgression& position, float delay);

    // The boss of the place where the player stands: a single one, a blockade or a swarm.
    void CallSpawnBoss();

    void CallSpawnZombieKing(EnemyUnitModelSO& boss);
    void CallSpawnBossRushBoss(EnemyUnitModelSO& boss, IdleNumber attack, IdleNumber health);
    EnemyController& CallSpawnGoldRushBoss(EnemyUnitModelSO& boss, IdleNumber health);
    void CallSpawnPrologueEnemies(GlobalLevelDifficultySO& difficulty,
                                  const std::vector<EnemyUnitModelSO*>& enemies, int amount, bool isBoss);
    void CallSpawnPrologueBoss(GlobalLevelDifficultySO& difficulty, EnemyUnitModelSO& boss);

    // Wipes the field: nobody is paid and nobody hears of it.
    void CleanTracks();

    // --- Targets ---

    // All that can be hit, invincible ones too.
    std::vector<Ref<BattleUnitController>> CurrentSpawnedEnemies() const;
    BattleUnitController* GiveFirstAvailableEnemyToAttack(Vec3 position) const;  // the nearest one, or none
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

    // Pays the drop, tells who listens, and ends the wave with its last enemy.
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
    int randomEnemiesAmount = 0;  // the size of the wave, by which its strength is divided
};

void BuildSpawner();
