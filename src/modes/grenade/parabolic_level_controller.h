#pragma once

#include "modes/grenade/parabolic_props.h"
#include "modes/grenade/parabolic_units.h"

// One level as it is played: all that stands on the zombies' side.
class ParabolicLevelController : public Component {
public:
    // Zombies and barrels are so many times as strong as their content says.
    ParabolicLevelController(const ParabolicLevelSO& content, float levelFactor)
        : content(content), levelFactor(levelFactor) {}

    const ParabolicLevelSO& content;
    // What is gone stays in its list, switched off.
    std::vector<EnemyControllerParabolic*> EnemyControllerParabolicList;
    std::vector<ParabolicBarrel*> BarrelsList;
    std::vector<ParabolicBox*> BoxesList;

    std::vector<EnemyControllerParabolic*> ListLivingZombies() const;
    bool IsAnyBarrelBurning() const;
    // From the leftmost to the rightmost thing on this side.
    float GetLeftEdge() const { return left; }
    float GetRightEdge() const { return right; }

    // Each to all that the blast reaches.
    void HurtZombies(const ParabolicBlast& blast);
    void SetOffBarrels(const ParabolicBlast& blast);
    void BreakBoxes(const ParabolicBlast& blast);

    void Wake() override;

private:
    void BuildWheel();
    Object& Place(const ParabolicPlace& place, Vec2 size);
    void Include(float x, float width);

    float levelFactor;
    float left = 1e9f, right = 0;
    ParabolicSpinWheel* wheel = nullptr;
};
