#pragma once

#include "skills/skill_cast.h"
#include "skills/skill_prop.h"

// From which side the things of a show come, and where they stand: places are written as for the soldier's
// side. Enemies who have all walked up to him leave no room there, but the road and the sky behind them are
// free. Then the show comes from the other side, and all places are mirrored.
class Approach {
public:
    static Approach ToAll();
    static Approach ToFirst();  // of the enemies, at whom alone it fires

    float Facing() const { return isFromBehind ? -1 : 1; }
    bool IsFromBehind() const { return isFromBehind; }
    Vec3 Place(Vec3 place) const;
    Vec3 Edge(Vec3 place, float reach) const;  // beyond the edge of the screen from which it comes

    // On AUTO several skills come at once. Those that hover for long share the sky between the shelf of
    // events and the soldier's head, each in a berth of its own.
    static constexpr Vec3 rearBerth = FightPlace(240, 310), middleBerth = FightPlace(600, 272);

private:
    explicit Approach(const std::vector<EnemyRef>& enemies);

    bool isFromBehind;
};
