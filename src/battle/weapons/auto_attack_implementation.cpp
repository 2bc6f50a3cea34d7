#include "battle/weapons/auto_attack_implementation.h"

#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"

void AutoAttackImplementation::Wake() {
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->OnBattleUnitDead.Add(*this, &AutoAttackImplementation::SoldierFell);
    }
}

void AutoAttackImplementation::SoldierFell(BattleUnitController& /*soldier*/) { Destroy(GetObject()); }
