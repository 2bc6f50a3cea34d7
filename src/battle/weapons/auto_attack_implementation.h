#pragma once

#include "battle/units/battle_entity_controller.h"
#include "engine/objects/event.h"

enum class ImpactSound { Silent, Heard };

// A bullet of any kind. Whoever fires creates it and calls one of the attacks; then it flies, hits and
// removes itself. It vanishes when the soldier falls.
class AutoAttackImplementation : public Component {
public:
    Event<> OnPlayerBulletHitEnemy;
    Event<> OnPlayerTapBulletHitEnemy;
    Event<IdleNumber> OnLanded;  // at the base, with its damage: who fired passes it on
    bool isJump = false;         // flies in an arc

    // At an enemy, or none when it died meanwhile. The bullet lands up to three times `offset` above or below
    // the middle of its target.
    virtual void Attack(BattleEntityController* target, IdleNumber damage, bool isCriticalHit,
                        float offset = 0, ImpactSound sound = ImpactSound::Heard) = 0;
    // At the soldier.
    virtual void AttackPlayer(BattleEntityController& target, float jumpPower, IdleNumber damage,
                              bool isCriticalHit) = 0;
    // To a point, without damage.
    virtual void AttackPosition(Vec3 point, float jumpPower) = 0;
    // At a defended base; none: the bullet vanishes.
    virtual void AttackBaseHordeDefense(const Object* base, float jumpPower, IdleNumber damage) = 0;

    void Wake() override;

private:
    void SoldierFell(class BattleUnitController& soldier);
};
