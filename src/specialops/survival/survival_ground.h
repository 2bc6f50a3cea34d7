#pragma once

#include <vector>

#include "engine/geometry.h"

class HordeSurvivalMapData;

// Where units can walk on a survival map: inside its fence, and around its walls.
class SurvivalGround {
public:
    explicit SurvivalGround(const HordeSurvivalMapData& map);

    // Returns the direction in which a unit can move. If a wall is in the way, it slides along the wall at
    // full speed. With its previous `heading`, it keeps sliding to the same side, and so gets around a wall
    // that it meets head-on.
    Vec2 Slide(Vec2 place, Vec2 direction, float radius, Vec2 heading = {}) const;
    Vec2 KeepInside(Vec2 place) const;
    bool IsFree(Vec2 place) const;  // neither in or close to a wall, nor beyond the fence
    // Returns this place or, if it is in a wall or beyond the fence, a free one nearby.
    Vec2 FindFreePlace(Vec2 place) const;

private:
    Rect fence;
    std::vector<Rect> walls;
};
