#pragma once

#include "specialops/run/horde_enemy_unit.h"

class HumanUnitSO;

// Knows the zombies that live, and how strong new ones are. When and where they come is the mode's.
class HordeEnemyManager : public Component {
public:
    static constexpr float EnemiesSpeedMultiplier = 2.5f, BossSpeedMultiplier = 1.26f;
    static constexpr float BossLifeMultiplier = 10;  // also of an elite
    static constexpr int bossAttack = 15;

    std::vector<Ref<HordeEnemyUnit>> HordeDefenseEnemiesList;  // in the order in which they came
    bool isWaveFinishedSpawning = true;
    Ref<Object> ShotsParent;  // what zombies have spat
    Event<> OnWaveEnded;      // all of it has come, and nobody lives

    void Wake() override;

    // Stays as it is while they die.
    std::vector<HordeEnemyUnit*> ListZombies() const;
    // Closer than `range`, or none; of equals the first.
    HordeEnemyUnit* FindNearest(Vec2 place, float range) const;

    void StopHordeEnemies() { StopAllRoutines(); }
    void CheckWave();
    // All fall dead, and none of them counts.
    void CollapseAll();
    virtual void SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) = 0;

    // Before the model's own factor.
    static IdleNumber CalculateLife(int wave);
    static IdleNumber CalculateTransformedLife(int wave);

protected:
    enum class Rank { Ordinary, Boss };
    HordeEnemyUnit& CreateZombie(EnemyUnitModelSO& model, Vec2 place, IdleNumber life, Rank rank);
    static void AnnounceBoss(const char* icon);
    static float DrawPause();  // between two zombies of a wave

    // It has left the list by now.
    virtual void ZombieDeath(HordeEnemyUnit& zombie) = 0;
};
