#pragma once

#include "battle/units/battle_unit_controller.h"
#include "records/battle/aiming_unit.h"

class CharacterUnitSO;
class PlayerAnimationExecutor;
class WeaponBehaviourExecutor;

// A hero of the party. Each has the player's weapon and all of the player's life and attack; only his level
// and his platform set him apart. He lands no critical hits and does not heal.
class WorldBossCharacter : public BattleUnitController, public AimingUnit {
public:
    // By how much a level multiplies the attack.
    static double GetLevelFactor(int level);

    // He waits, invincible, until he is told whom to attack.
    void Setup(const CharacterUnitSO& character, int level, double dmgBonusRole);
    void StartAttack(BattleEntityController& boss);

    void TakeDamage(IdleNumber damage, bool isCritical) override;
    Routine AutoAttack() override;
    void DeathBehaviour() override;

    const Object* GetCharacterObject() const override { return CharacterUnitObject.Get(); }
    const Object* GetTargetCenter() const override;
    const AnimationConstraintSO* GetAnimationConstraint() const override;

private:
    void AddBody();
    void TakeUpWeapon();

    const CharacterUnitSO* characterUnitModelSO = nullptr;
    PlayerAnimationExecutor* playerAnimationExecutor = nullptr;
    WeaponBehaviourExecutor* weaponBehaviourExecutor = nullptr;
};
