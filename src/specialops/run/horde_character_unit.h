#pragma once

#include "battle/units/battle_entity_controller.h"
#include "records/battle/aiming_unit.h"
#include "specialops/decisions/decision.h"

class GearInstance;
class PlayerAnimationExecutor;
class WeaponBehaviourExecutor;

// The soldier, or a member of his squad. He shoots at the nearest zombie in range by himself. He cannot be
// hurt, because the life belongs to the run. Call `ShowMovement` whenever you move him.
class HordeCharacterUnit : public BattleEntityController, public AimingUnit {
public:
    enum class Role { Soldier, SquadMember };
    static constexpr int highestLevel = 200;

    Recruit recruit;
    IdleNumber damage;  // his attack
    float rangeAttack = 6;
    bool canShot = true;
    bool isSurvival = false;            // faster animations, recoil while he stands, and smooth aiming
    bool countsEquippedEffect = false;  // adds the weapon's equipped effect to the effects of owned cards

    void Setup(const Recruit& who, Role role);
    void ChangeWeapon(const GearSO& weapon);
    void AddLevel(int levels);
    bool CanLevelUp() const { return recruit.level < highestLevel; }
    void RefreshWeaponBehaviourValues();
    // Returns false for a gun that always fires at its own pace.
    bool FollowsAttackSpeed() const;

    // Shows the character moving in this direction. He faces his target, so he may run backwards. If `way` is
    // zero, he stands still.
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
