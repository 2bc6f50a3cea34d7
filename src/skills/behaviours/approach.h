#pragma once

#include "skills/skill_cast.h"
#include "skills/skill_prop.h"

// Decides from which side the props of a skill enter, and where they stop. Places are written for the
// soldier's side. If all enemies have walked up to him, there is no room on that side, but the road and the
// sky behind the enemies are free. Then the props enter from the other side, and all places are mirrored.
class Approach {
public:
    static Approach ToAll();
    static Approach ToFirst();  // for a skill that fires only at the first enemy

    float Facing() const { return isFromBehind ? -1 : 1; }
    bool IsFromBehind() const { return isFromBehind; }
    Vec3 Place(Vec3 place) const;
    Vec3 Edge(Vec3 place, float reach) const;  // beyond the edge of the screen where props enter

    // On AUTO, several skills run at once. Those that hover for a long time share the sky between the shelf
    // of event buttons and the soldier's head. Each of them has its own place there.
    static constexpr Vec3 rearBerth = FightPlace(240, 310), middleBerth = FightPlace(600, 272);

private:
    explicit Approach(const std::vector<EnemyRef>& enemies);

    bool isFromBehind;
};
