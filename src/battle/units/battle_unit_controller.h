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
    // For health, RealValue is the maximum, and CurrentValue is what is left.
    StatisticInstance healthInstance;
    StatisticInstance atkInstance;
    StatisticInstance healthRecoveryInstance;

    Ref<Object> unitBody;  // shakes when hit
    Vec2 scaleOriginal = {1, 1};
    Ref<Object> textDamagePosition;       // null: no damage numbers
    std::optional<float> highestNumbers;  // damage numbers start no higher than this height in the world
    Color damageColor;                    // tints damage numbers; white keeps the colour of their style
    IdleNumber scratch;                   // hits weaker than this have small numbers
    Template projectileAttack;
    std::vector<Ref<Object>> projectileFirePoint;
    std::vector<Template> projectileMuzzleVFX;  // a flash for each fire point

    Event<BattleUnitController&> OnBattleUnitDead;
    // Raised when an endless health bar is emptied, with all damage so far and the number of emptied bars.
    Event<IdleNumber, int> OnBattleUnitInfiniteHealthDefeated;

    // What the unit does when its health runs out.
    virtual void DeathBehaviour() = 0;

    void Start() override;

    // Shows a number that jumps off the unit.
    void ShowDamage(IdleNumber damage, bool isCritical);
    void ShowHealthBar();
    void HideHealthBar();
    void SetNumbersToHealthBar();
};
