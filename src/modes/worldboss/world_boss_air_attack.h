#pragma once

#include "battle/units/battle_entity_controller.h"

// A bomber that the player can call whenever it is charged.
class WorldBossAirAttack : public Component {
public:
    float charge = 0;  // 0 to 1

    bool IsReady() const { return charge >= 1; }

    void SliderAirAttackRefill();
    // If the bomber is ready, sends it and starts the next charge.
    void ExecuteSkill(BattleEntityController& boss, IdleNumber damage);

private:
    Routine ExecuteSkillSequence(Ref<BattleEntityController> boss, IdleNumber damage);
};
