#pragma once

#include <vector>

#include "engine/content/prefab.h"
#include "framework/idle_number.h"
#include "framework/instance.h"
#include "records/battle/skin_styles.h"

class AudioClip;
class EnemyUnitModelSO;
class EnvironmentSO;
class ModularZombieAnimationSO;
class ModularZombieSkinSO;

class EnemyInstance : public Instance<EnemyUnitModelSO> {};

// One kind of enemy.
class EnemyUnitModelSO : public ModelSO<EnemyInstance> {
public:
    std::vector<ModularZombieSkinSO*> ModularSkinSO;  // the first is used when no other fits
    class ModularZombieAnimationSO* ModularZombieAnimationSO = nullptr;
    Prefab ModularBattleUnitPrefab;
    Prefab ModularHordeDefenseUnitPrefab;
    Prefab ModularHordeSurvivalUnitPrefab;
    Prefab BlockadePrefab;
    std::vector<EnemyUnitModelSO*> SwarmUnitSOList;  // if there are several, this boss is a swarm of these

    bool IsRanged = false;  // spits instead of biting
    bool IsBoss = false;
    bool IsBlockade = false;  // blocks the way; neither walks nor attacks
    bool IsGoldRushBoss = false;
    bool IsGunDropped = false;  // carries the soldier's first gun; does no damage
    float bossExtraSizeValue = 1.15f;

    std::vector<AudioClip*> AppearSoundsList;
    std::vector<AudioClip*> DeathSoundsList;

    float walkingSpeed = 0;          // world units a second
    float stopDistanceToPlayer = 0;  // world units; it attacks from about this distance
    float stopDistanceMinOffset = -0.75f;
    float stopDistanceMaxOffset = 0.75f;
    float stopDistanceOffset = 2;  // horde survival: it can hit from this much further away
    float AttackSpeed = 1;         // seconds from one attack to the next; horde survival: 1.5 times that
    IdleNumber HPMinorMultiplier = {1, 0};

    int zombieSpawnQuantity = 25;  // zombies in a swarm
    IdleNumber atkPowerMultiplier = {1, 0};
    IdleNumber hpPowerMultiplier = {1, 0};

    bool IsSwarm() const { return SwarmUnitSOList.size() > 1; }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

struct EnemyProbablityData {
    EnemyUnitModelSO* enemyType = nullptr;
    float probablity = 1;

    void Fields(FieldList& fields);
};

// The enemies and the environment of one round. Several difficulties can share a round.
class RoundData : public Asset {
public:
    EnvironmentSO* Environment = nullptr;
    std::vector<EnemyUnitModelSO*> bossTypeEnemy;          // one for each stage
    std::vector<EnemyProbablityData> enemyProbablityData;  // rising thresholds, the last is 1

    EnemyUnitModelSO* GiveRandomPonderedEnemyModel() const;
    EnemyUnitModelSO* GiveBossModel(int stage) const { return bossTypeEnemy[stage - 1]; }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Draws a style by these odds, then one of the model's skins in that style.
ModularZombieSkinSO* GiveRandomEnemySkin(const EnemyUnitModelSO& model,
                                         const std::vector<SkinStyleProbabilityData>& styles);
