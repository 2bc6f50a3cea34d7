#pragma once

#include "modes/grenade/parabolic_props.h"
#include "modes/grenade/parabolic_units.h"

// The level that is being played: everything on the zombies' side.
class ParabolicLevelController : public Component {
public:
    // `levelFactor` multiplies the strength of zombies and barrels.
    ParabolicLevelController(const ParabolicLevelSO& content, float levelFactor)
        : content(content), levelFactor(levelFactor) {}

    const ParabolicLevelSO& content;
    // Dead zombies and destroyed props stay in these lists, switched off.
    std::vector<EnemyControllerParabolic*> EnemyControllerParabolicList;
    std::vector<ParabolicBarrel*> BarrelsList;
    std::vector<ParabolicBox*> BoxesList;

    std::vector<EnemyControllerParabolic*> ListLivingZombies() const;
    bool IsAnyBarrelBurning() const;
    // The outer edges of the leftmost and the rightmost thing on this side.
    float GetLeftEdge() const { return left; }
    float GetRightEdge() const { return right; }

    // Each of these affects everything of its kind that the blast reaches.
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
