#pragma once

#include "battle/units/battle_unit_controller.h"
#include "engine/drawing/sprite.h"
#include "records/battle/campaign.h"
#include "records/battle/enemies.h"
#include "records/player/resources.h"

class AutoAttackImplementation;
class EnemyAnimationExecutor;
class UnitAvatar;

enum class FinalBoss { No, Yes };

// A zombie or a blockade. The spawner creates it and calls one of the set-up functions. The rest happens by
// itself: a zombie walks up to the soldier, bites or spits, and dies.
class EnemyController : public BattleUnitController {
public:
    static constexpr float blockadeSize = 2.5f;
    static constexpr float blockadeY = -8;  // relative to its section of the ground

    EnemyUnitModelSO* enemyModelSO = nullptr;
    Ref<EnemyAnimationExecutor> enemyAnimationExecutor;
    std::shared_ptr<ResourceAmount> droppedResourceInstance;  // what the kill pays
    Ref<Sprite> shadowSpriteRenderer;
    Template hitSplash;                     // what flies off the enemy when it is hit
    std::vector<Ref<Object>> damageStates;  // a blockade's looks, from whole to nearly broken; one is shown
    Template blockadeAfterPrefab;           // the wreck that a blockade leaves
    Template goldRushBossAfterPrefab;       // the remains that the gold-rush boss leaves

    // Endless health: each emptied bar comes back larger, and the enemy stronger.
    bool hasInfiniteHealth = false;
    int timesDefeated = 0;
    IdleNumber infiniteLifeFactor = {1.5f, 0};
    IdleNumber infiniteAtkFactor = {1.5f, 0};
    IdleNumber totalDamageTaken;

    bool isSwarmEnemy = false;

    // --- Set-up: call one of these, once ---

    // Wave zombies share the stage's strength: `powerDivisor` is their number. It does not weaken bosses.
    void SetupEnemy(EnemyUnitModelSO& model, const GlobalLevelProgression& position, IdleNumber powerDivisor);
    void SetupZombieKing(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                         IdleNumber powerDivisor);
    void SetupBlockade(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                       IdleNumber powerDivisor);
    void SetupSwarmEnemy(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                         IdleNumber atkPowerMultiplier, IdleNumber hpPowerMultiplier);
    void SetupBossRushBoss(EnemyUnitModelSO& model, IdleNumber attackValue, IdleNumber lifeValue);
    void SetupGoldRushBoss(EnemyUnitModelSO& model, IdleNumber lifeValue);
    void SetupPrologueEnemy(EnemyUnitModelSO& model, GlobalLevelDifficultySO& levelDifficulty, int tableRow,
                            IdleNumber powerDivisor, FinalBoss isFinalBoss);

    // Returns a random skin of the model, weighted by the difficulty's odds for styles.
    ModularZombieSkinSO* GiveRandomEnemySkin(const GlobalLevelDifficultySO& difficulty) const;

    // --- Life ---

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override;

    // Called when the game's motion stops, and when it goes on.
    void StopEnemy();
    void ResumeEnemy();
    // Lets the gold-rush boss escape.
    void StartRunawaySequence();

private:
    void Become(EnemyUnitModelSO& model);
    void WearSkin(ModularZombieSkinSO* skin);
    void JoinCampaign(EnemyUnitModelSO& model, const GlobalLevelProgression& position,
                      IdleNumber powerDivisor);
    void TakeStrength(const GlobalLevelDifficultySO& difficulty, int row, IdleNumber powerDivisor);
    void SetAttack(IdleNumber attack);
    void SetHealth(IdleNumber health);
    void SetGold(const GlobalLevelDifficultySO& difficulty, int row);

    void StartWalking();
    Routine MoveTowardsPlayerAndAttack();
    Routine MoveTowardsPlayerAndRunaway();
    Routine AppearAndShowOff();
    Routine AppearSoundSequence();
    Routine PlayAttack(float tarselTimeScale);
    AutoAttackImplementation* SpawnProjectile(int firePos);

    IdleNumber ScaleByBonuses(IdleNumber damage) const;
    void Flinch(float force);
    void ShowWear();
    void Lunge();
    void EmptyEndlessBars(IdleNumber damage);
    void Die();
    void LeaveRemains();
    void FallBack();
    void FlyOff();
    void GoUpInDust();
    bool IsCorpseDone() const;
    static void PlaceAsBlockade(Object& object);
    Routine DieSequence();
    void DestroyEnemy();

    float FindHalt();
    float GetSoldierX() const;
    float MeasureDistanceToSoldier() const;
    void WalkTo(float x, float speed);

    Ref<UnitAvatar> avatar;
    float speedEnemy = 0;
    float DistanceEnemyPlayer = 0;
    RoutineHandle moveCoroutine;
};
