#pragma once

#include "battle/units/battle_entity_controller.h"
#include "records/battle/aiming_unit.h"
#include "specialops/decisions/decision.h"

class GearInstance;
class PlayerAnimationExecutor;
class WeaponBehaviourExecutor;

// The soldier, or one of his squad. He shoots at the nearest zombie in range by himself, and cannot be hurt:
// the life is the run's. Whoever moves him tells him by `ShowMovement`.
class HordeCharacterUnit : public BattleEntityController, public AimingUnit {
public:
    enum class Role { Soldier, SquadMember };
    static constexpr int highestLevel = 200;

    Recruit recruit;
    IdleNumber damage;  // his attack
    float rangeAttack = 6;
    bool canShot = true;
    bool isSurvival = false;            // he hurries, shots shake him while he stands, and his aim glides
    bool countsEquippedEffect = false;  // of his weapon, beside what cards bring by being owned

    void Setup(const Recruit& who, Role role);
    void ChangeWeapon(const GearSO& weapon);
    void AddLevel(int levels);
    void RefreshWeaponBehaviourValues();

    // He faces his target, and so may run backwards. A way of zero lets him stand.
    void ShowMovement(Vec2 way);
    void DamageColorSequence();
    void Fall();
    void Cheer();
    void StopAllBehaviours();
    void ContinueAllBehaviours();

    void TakeDamage(IdleNumber /*damage*/, bool /*isCritical*/) override {}
    Routine AutoAttack() override;
    void Update() override;

    const Object* GetCharacterObject() const override { return CharacterUnitObject.Get(); }
    const Object* GetTargetCenter() const override;
    const AnimationConstraintSO* GetAnimationConstraint() const override;

private:
    enum class Gait { Standing, Forwards, Backwards, Posing };

    void TakeUpWeapon(std::shared_ptr<GearInstance> weapon);
    void Dress();
    void Aim();

    std::shared_ptr<GearInstance> weaponEquipped;
    Ref<WeaponBehaviourExecutor> gun;
    Ref<PlayerAnimationExecutor> animation;
    Gait gait = Gait::Standing;
};
