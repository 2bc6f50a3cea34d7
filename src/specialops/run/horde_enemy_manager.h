#pragma once

#include "specialops/run/horde_enemy_unit.h"

class HumanUnitSO;

// Lists the living zombies, and decides how strong new ones are. Each mode decides when and where they
// appear.
class HordeEnemyManager : public Component {
public:
    static constexpr float EnemiesSpeedMultiplier = 2.5f, BossSpeedMultiplier = 1.26f;
    static constexpr float BossLifeMultiplier = 10;  // also for an elite
    static constexpr int bossAttack = 15;

    std::vector<Ref<HordeEnemyUnit>> HordeDefenseEnemiesList;  // in the order in which they appeared
    bool isWaveFinishedSpawning = true;
    Ref<Object> ShotsParent;  // holds what zombies have spat
    Event<> OnWaveEnded;      // all zombies of the wave have appeared and died

    void Wake() override;

    // Returns a copy, which stays the same while zombies die.
    std::vector<HordeEnemyUnit*> ListZombies() const;
    // Returns the nearest zombie within `range`, or null. If several are equally near, returns the first one.
    HordeEnemyUnit* FindNearest(Vec2 place, float range) const;

    void StopHordeEnemies() { StopAllRoutines(); }
    void CheckWave();
    // Kills all zombies without counting them as kills.
    void CollapseAll();
    virtual void SpawnTransformedEnemy(const HumanUnitSO& human, Vec2 place) = 0;

    // The life of a zombie in this wave, before the factor of its model.
    static IdleNumber CalculateLife(int wave);
    static IdleNumber CalculateTransformedLife(int wave);

protected:
    enum class Rank { Ordinary, Boss };
    HordeEnemyUnit& CreateZombie(EnemyUnitModelSO& model, Vec2 place, IdleNumber life, Rank rank);
    static void AnnounceBoss(const char* icon);
    static float DrawPause();  // seconds between two zombies of a wave

    // Called when a zombie has died. It is no longer in the list.
    virtual void ZombieDeath(HordeEnemyUnit& zombie) = 0;
};
