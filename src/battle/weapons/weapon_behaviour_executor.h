#pragma once

#include "battle/units/battle_entity_controller.h"
#include "battle/weapons/continuous_weapon_implementation.h"
#include "battle/weapons/weapon_unit_controller.h"
#include "framework/game_speed.h"
#include "records/stats/statistics.h"

class AutoAttackImplementation;
class BattleUnitController;
class PlayerAimIK;
class PlayerWeaponDynamicStabilization;

// Fires a soldier's gun at the target that he chooses, and with his strength. How it fires depends on the
// weapon in his hands: shot by shot, in bursts, or without a pause until it overheats.
class WeaponBehaviourExecutor : public Component {
public:
    Ref<PlayerAnimationExecutor> playerAnimationExecutor;
    Ref<PlayerWeaponDynamicStabilization> playerWeaponDynamicStabilization;
    Prefab walkingCanePrefab;  // what the grandmother swings until she finds her first gun

    Ref<BattleEntityController> enemyTargetUnit;
    bool isEnabled = true;  // false: the gun holds its fire, for example while a boss shows off

    Event<> OnPlayerAttacked;
    Event<> OnPlayerHittedEnemy;
    Event<> OnPlayerTapAttacked;
    Event<> OnPlayerTapHittedEnemy;
    Event<> OnWeaponChanged;

    // Replaces the weapon with a new one below `parent`.
    Object& ChangeWeapon(const Prefab& weapon, Object& parent);
    WeaponUnitController* GetCurrentWeapon() const { return currentWeapon.Get(); }
    bool IsWalkingCaneActivated() const { return isWalkingCaneActivated; }

    void RestartExecutor(FollowGameSpeed follow);
    void StopExecutor();
    // Stops a continuous weapon, without its end sound.
    void StopCurrentWeapon();

    void RefreshEnemyTarget(BattleEntityController* target);
    void RefreshExecutorValues(PlayerAimIK* aim, IdleNumber attackSpeed, IdleNumber attack,
                               IdleNumber criticalChance, IdleNumber criticalDamage,
                               std::shared_ptr<StatisticInstance> doubleShot,
                               std::shared_ptr<StatisticInstance> tripleShot,
                               std::shared_ptr<StatisticInstance> normalEnemyDamage);

    // Fires a shot from the point that the player touched.
    void DoAttackFromTap(Vec3 worldPoint, const Template& tapProjectile, const Template& tapFeedback,
                         IdleNumber tapMultiplier);

private:
    // The result of the random rolls for a shot.
    struct Shot {
        IdleNumber damage;
        bool isCritical = false;
        int bullets = 1;  // 2 or 3 for a double or triple shot
    };

    void SetupWeaponBehaviour();
    bool TakesWalkingCane() const;

    Routine FireLinear();
    Routine FireBursts();
    Routine FireContinuously();
    Routine Reload(float seconds);
    void Overheat();

    void DoAttack(BattleEntityController& enemy);
    void DoContinuousAttack(BattleEntityController& enemy);
    Routine StrikeWithCane(Ref<BattleEntityController> enemy, Shot shot);
    void Launch(BattleEntityController* enemy, const Shot& shot);

    Shot Roll(IdleNumber damage) const;
    void AdvanceMuzzle();
    void ShowFlashes() const;
    void ShowLoaded() const;
    void ShowEmpty() const;
    void StopRecoil() const;
    void LookWhereHeFaces();

    float AtItsPace(float seconds) const;
    float GetAttackSpeed() const;

    Ref<WeaponUnitController> currentWeapon;
    Ref<ContinuousWeaponImplementation> currentContinuousImplementation;
    bool isWalkingCaneActivated = false;
    bool useTarselTimeScale = false;
    RoutineHandle behaviourCoroutine;

    Ref<PlayerAimIK> playerAimIK;
    IdleNumber attackSpeedValue, attackDamageValue;
    IdleNumber criticalChanceValue, criticalDamageValue;  // percentages
    std::shared_ptr<StatisticInstance> doubleShotInstance, tripleShotInstance, normalEnemyDamageInstance;

    int currentStep = 0;               // how far a continuous weapon has warmed up
    float currentWeaponTimeScale = 1;  // seconds for the animation of a shot
    int muzzleIndex = 0;               // the muzzle of the next shot
    Ref<Object> currentMuzzlePoint;
    Facing facing = Facing::Right;
    std::vector<Ref<AutoAttackImplementation>> tapBullets;  // in the order of the taps
};
