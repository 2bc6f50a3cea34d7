#pragma once

#include "battle/units/battle_entity_controller.h"
#include "engine/objects/event.h"

enum class ImpactSound { Silent, Heard };

// A bullet of any kind. Create it and call one of the attacks: it then flies, hits and removes itself. It
// also vanishes when the soldier falls.
class AutoAttackImplementation : public Component {
public:
    Event<> OnPlayerBulletHitEnemy;
    Event<> OnPlayerTapBulletHitEnemy;
    // Raised when the bullet hits the base. The shooter must then damage the base by this amount.
    Event<IdleNumber> OnLanded;
    bool isJump = false;  // flies in an arc

    // Attacks `target`, which may be null. The bullet may land up to three times `offset` above or below the
    // target's middle.
    virtual void Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit,
                        float offset = 0, ImpactSound sound = ImpactSound::Heard) = 0;
    // Attacks the soldier.
    virtual void AttackPlayer(BattleEntityController& target, float jumpPower, IdleNumber damage,
                              bool isCriticalHit) = 0;
    // Flies to a point, without damage.
    virtual void AttackPosition(Vec3 point, float jumpPower) = 0;
    // Attacks a defended base. If `base` is null, the bullet vanishes.
    virtual void AttackBaseHordeDefense(const Object* base, float jumpPower, IdleNumber damage) = 0;

    void Wake() override;

private:
    void SoldierFell(class BattleUnitController& soldier);
};
