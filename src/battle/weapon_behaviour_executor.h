#pragma once

#include "battle/battle_entity_controller.h"
#include "engine/objects/event.h"

// The soldier's gun: it fires at the target that he chose last.
class WeaponBehaviourExecutor : public Component {
public:
    Ref<BattleEntityController> enemyTargetUnit;
    bool isEnabled = true;  // a boss that shows off has the word first
    bool isWalkingCaneActivated = false;

    Event<> OnPlayerAttacked;

    bool IsWalkingCaneActivated() const { return isWalkingCaneActivated; }
    void RefreshEnemyTarget(BattleEntityController* target) {
        enemyTargetUnit = target && !target->isInvincible ? target : nullptr;
    }
    void RestartExecutor() {}
    void StopExecutor() {}
    void StopCurrentWeapon() {}
};
