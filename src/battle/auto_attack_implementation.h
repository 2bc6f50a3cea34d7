#pragma once

#include "battle/battle_entity_controller.h"

// A bullet of any kind.
class AutoAttackImplementation : public Component {
public:
    // At the soldier.
    virtual void AttackPlayer(BattleEntityController& target, float jumpPower, IdleNumber damage,
                              bool isCriticalHit) = 0;
    // To a point, without damage.
    virtual void AttackPosition(Vec3 point, float jumpPower) = 0;
};
