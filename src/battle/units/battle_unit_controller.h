#pragma once

#include <optional>
#include <vector>

#include "battle/units/battle_entity_controller.h"
#include "battle/units/health_bars.h"
#include "engine/objects/event.h"
#include "records/stats/statistics.h"

// An entity with health, attack and a health bar: the soldier, zombies, bosses.
class BattleUnitController : public BattleEntityController {
public:
    Ref<HealthBars> healthBar;
    // RealValue is the maximum, CurrentValue what is left or in use.
    StatisticInstance healthInstance;
    StatisticInstance atkInstance;
    StatisticInstance healthRecoveryInstance;

    Ref<Object> unitBody;  // shakes when hit
    Vec2 scaleOriginal = {1, 1};
    Ref<Object> textDamagePosition;       // none: no numbers
    std::optional<float> highestNumbers;  // in the world: they begin no higher
    Color damageColor;                    // of the numbers; white leaves them as their style has them
    IdleNumber scratch;                   // the numbers of weaker hits are small
    Template projectileAttack;
    std::vector<Ref<Object>> projectileFirePoint;
    std::vector<Template> projectileMuzzleVFX;  // a flash for each fire point

    Event<BattleUnitController&> OnBattleUnitDead;
    // An endless health bar was emptied: all damage so far, and how many bars.
    Event<IdleNumber, int> OnBattleUnitInfiniteHealthDefeated;

    // What the unit does when its health runs out.
    virtual void DeathBehaviour() = 0;

    void Start() override;

    // The number that jumps off the unit.
    void ShowDamage(IdleNumber damage, bool isCritical);
    void ShowHealthBar();
    void HideHealthBar();
    void SetNumbersToHealthBar();
};
