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

// The player's soldier. He chooses a target for his gun, reports to the battlefield whether a zombie stops
// him, takes damage, heals, falls and gets up again.
class AllyController : public BattleUnitController, public AimingUnit {
public:
    std::vector<CharacterUnitAvatar> modularAvatarsList;
    PlayerUnitModelSO* playerModelSO = nullptr;
    Ref<class WeaponBehaviourExecutor> WeaponBehaviourExecutor;
    Ref<class ArmorEquipExecutor> ArmorEquipExecutor;
    Ref<GearManager> gearManager;
    // Parts of the character that is shown, and the shadow that all characters share.
    Ref<class PlayerAnimationExecutor> PlayerAnimationExecutor;
    Ref<Object> WeaponSpawnPoint, HelmetSpawnPoint, FullHelmetSpawnPoint;
    Ref<Sprite> shadowSpriteRenderer;

    bool isPlayerAlreadyDead = false;

    Event<> OnPlayerReseted;
    Event<> OnPlayerRefreshed;
    Event<float> OnEnemyTarget;  // 0 if a zombie stops the soldier, otherwise how fast the map may scroll
    Event<> OnHelmetUpdate;

    void Wake() override;

    // Shows this character with his gear. If the character has no figure, nobody is shown.
    void SetCharacterAvatar(const std::shared_ptr<PlayerInstance>& character);
    // Replaces the weapon in his hands with one that he finds during the fight.
    void TakeWeapon(const Prefab& weapon);
    void UpdateHelmet();
    std::string GetCurrentWeaponAnimationType() const;

    // Gets the soldier up again, with full health.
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

    Ref<PlayerAimIK> playerAimIK;    // part of the character that is shown
    bool isAfterFirstEnemy = false;  // the battlefield has halted for the enemies in front of him
    RoutineHandle mapSpeedLoop, targetLoop, recoveryLoop;
};
