#pragma once

#include "specialops/run/horde_enemy_unit.h"

// A zombie of a defense run: it walks up to the base, and strikes it or spits at it.
class EnemyUnitHordeDefense : public HordeEnemyUnit {
public:
    Vec2 targetAttackPosition;

    void Update() override;
    Routine AutoAttack() override;

private:
    void Spit();

    float secondsToStumble = 0;
};
