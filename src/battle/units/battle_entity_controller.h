#pragma once

#include "engine/objects/object.h"
#include "framework/idle_number.h"

// The base class of soldiers and their enemies: a body, a target and an attack.
class BattleEntityController : public Component {
public:
    Template deathParticlesPrefab;
    bool useDeathParticles = false;
    Ref<Object> showParticlesPosition;  // where effects appear on the unit
    Ref<Object> entityCenterPosition;   // what most shots aim at
    Ref<Object> CharacterUnitObject;    // carries the figure
    Ref<BattleEntityController> EnemyTarget;
    bool isInvincible = false;  // ignores every hit
    bool showLifeText = false;  // the health bar also shows a number

    virtual void TakeDamage(IdleNumber damage, bool isCritical) = 0;
    virtual Routine AutoAttack() = 0;  // the attack loop, for the caller to start
};
