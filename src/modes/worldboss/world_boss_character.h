#pragma once

#include "battle/units/battle_unit_controller.h"
#include "records/battle/aiming_unit.h"

class CharacterUnitSO;
class PlayerAnimationExecutor;
class WeaponBehaviourExecutor;

// A hero of the party. Every hero has the player's full life and attack. Only their levels and platforms make
// a difference. They land no critical hits and do not heal.
class WorldBossCharacter : public BattleUnitController, public AimingUnit {
public:
    // Returns the factor by which this level multiplies the attack.
    static double GetLevelFactor(int level);

    // After `Setup`, the hero is invincible and waits for `StartAttack`.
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
