#pragma once

#include <memory>

#include "engine/content/asset.h"
#include "records/stats/statistics.h"

class CharacterUnitSO;

// The soldier's strengths in the running fight: which statistics he has, and what they are now. What the
// player may raise in mid-fight are his own records.
class PlayerUnitModelSO : public Asset {
public:
    StatisticSO *_attackSpeed = nullptr, *_critChance = nullptr, *_doubleShot = nullptr,
                *_tripleShot = nullptr, *_advancedAttack = nullptr, *_normalEnemyDamage = nullptr;

    CharacterUnitSO* characterUnit = nullptr;  // who fights
    StatisticInstance attackInstance, healthRecoverInstance, attackSpeedInstance, criticalDamageInstance;
    StatisticInstance healthInstance;  // all his life; what is left of it is the soldier's own record
    std::shared_ptr<StatisticInstance> criticalChanceInstance, doubleShotInstance, tripleShotInstance,
        advancedAttackInstance, normalEnemyDamageInstance;

    void Fields(FieldList& fields) override;
};
