#pragma once

#include <memory>

#include "engine/content/asset.h"
#include "records/stats/statistics.h"

class CharacterUnitSO;

// The soldier's statistics in the current fight. Each `shared_ptr` is one of the player's own records; the
// others are totals that include all bonuses.
class PlayerUnitModelSO : public Asset {
public:
    StatisticSO *_attackSpeed = nullptr, *_critChance = nullptr, *_doubleShot = nullptr,
                *_tripleShot = nullptr, *_advancedAttack = nullptr, *_normalEnemyDamage = nullptr;

    CharacterUnitSO* characterUnit = nullptr;  // the character who fights
    StatisticInstance attackInstance, healthRecoverInstance, attackSpeedInstance, criticalDamageInstance;
    StatisticInstance healthInstance;  // the soldier's full life; `AllyController` keeps what is left of it
    std::shared_ptr<StatisticInstance> criticalChanceInstance, doubleShotInstance, tripleShotInstance,
        advancedAttackInstance, normalEnemyDamageInstance;

    void Fields(FieldList& fields) override;
};
