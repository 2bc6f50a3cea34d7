#pragma once

#include <memory>
#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "engine/drawing/sprite.h"
#include "records/battle/aiming_unit.h"

class ArmorEquipExecutor;
class CharacterUnitSO;
class GearManager;
class PlayerAimIK;
class PlayerAnimationExecutor;
class PlayerInstance;
class PlayerUnitModelSO;
class PlayerWeaponDynamicStabilization;
class Prefab;
class WeaponBehaviourExecutor;

// The figure of one playable character on the soldier.
struct CharacterUnitAvatar {
    CharacterUnitSO* characterUnitModelSO = nullptr;
    Ref<Object> figure;
    Ref<class PlayerAnimationExecutor> animation;
    Ref<class PlayerAimIK> playerAimIK;
    Ref<PlayerWeaponDynamicStabilization> playerWeaponDynamicStabilization;
    Ref<Object> weaponSpawnPoint, helmetSpawnPoint, fullHelmetSpawnPoint;
};

// The player's soldier. He chooses the target and hands it to his gun, which fires; he tells the battlefield
// whether a zombie holds him; he is hurt, heals, falls and stands up again.
class AllyController : public BattleUnitController, public AimingUnit {
public:
    std::vector<CharacterUnitAvatar> modularAvatarsList;
    PlayerUnitModelSO* playerModelSO = nullptr;
    Ref<class WeaponBehaviourExecutor> WeaponBehaviourExecutor;
    Ref<class ArmorEquipExecutor> ArmorEquipExecutor;
    Ref<GearManager> gearManager;
    // Of the character who is shown.
    Ref<class PlayerAnimationExecutor> PlayerAnimationExecutor;
    Ref<Object> WeaponSpawnPoint, HelmetSpawnPoint, FullHelmetSpawnPoint;
    Ref<Sprite> shadowSpriteRenderer;

    bool isPlayerAlreadyDead = false;

    Event<> OnPlayerReseted;
    Event<> OnPlayerRefreshed;
    Event<float> OnEnemyTarget;  // 0: a zombie holds him; else the speed at which the map may pass
    Event<> OnHelmetUpdate;

    void Wake() override;

    // Shows this character with his gear. One without a figure of his own shows nobody.
    void SetCharacterAvatar(const std::shared_ptr<PlayerInstance>& character);
    // One that he finds on the field, in place of the one in his hands.
    void TakeWeapon(const Prefab& weapon);
    void UpdateHelmet();
    std::string GetCurrentWeaponAnimationType() const;

    // Up again, with full health.
    void ResetPlayerStats();
    void RefreshStats();

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override;

    const Object* GetCharacterObject() const override { return CharacterUnitObject.Get(); }
    const Object* GetTargetCenter() const override;
    const AnimationConstraintSO* GetAnimationConstraint() const override;

private:
    const std::string& GetCurrentHelmetAnimationType() const;
    void GearChanged();
    void BeginBattle();
    Routine CheckTargetToSetMapSpeed();
    Routine RecoverHealth();
    Routine RefreshStatsSequence();
    void TakeLife(IdleNumber life);
    void Flinch();
    void Fall();
    void StandUp();

    Ref<PlayerAimIK> playerAimIK;    // of the character who is shown
    bool isAfterFirstEnemy = false;  // the battlefield has halted for the enemies before him
    RoutineHandle mapSpeedLoop, targetLoop, recoveryLoop;
};
