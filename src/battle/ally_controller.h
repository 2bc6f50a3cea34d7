#pragma once

#include <vector>

#include "battle/battle_unit_controller.h"
#include "engine/drawing/sprite.h"

class MovementAndTimeConfigurationSO;
class PlayerAnimationExecutor;
class PlayerInstance;
class WeaponBehaviourExecutor;

// The player's soldier. He chooses the target and hands it to his weapon, which fires; he tells the
// battlefield whether a zombie holds him; he is hurt, heals, falls and stands up again.
class AllyController : public BattleUnitController {
public:
    MovementAndTimeConfigurationSO* movementAndTimeConfigurationSO = nullptr;
    Ref<class WeaponBehaviourExecutor> WeaponBehaviourExecutor;
    Ref<class PlayerAnimationExecutor> PlayerAnimationExecutor;
    Ref<Sprite> shadowSpriteRenderer;

    bool isPlayerAlreadyDead = false;
    bool isAfterFirstEnemy = false;  // the battlefield has halted for the enemies before him

    Event<> OnPlayerReseted;
    Event<> OnPlayerRefreshed;
    Event<float> OnEnemyTarget;  // 0: a zombie holds him; else the speed at which the map may pass

    void Wake() override;

    void SetCharacterAvatar(const std::shared_ptr<PlayerInstance>& character);

    void SetPlayerStats();
    void ResetPlayerStats();
    void RefreshStats();

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override;

private:
    Routine CheckTargetToSetMapSpeed();
    Routine RecoverHealth();
    Routine RefreshStatsSequence();

    RoutineHandle mapSpeedLoop, targetLoop, recoveryLoop;
};
