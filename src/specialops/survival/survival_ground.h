#pragma once

#include <vector>

#include "engine/geometry.h"

class HordeSurvivalMapData;

// Where one can walk on a survival map: within its fence, and around what stands there.
class SurvivalGround {
public:
    explicit SurvivalGround(const HordeSurvivalMapData& map);

    // The direction that is left once walls have taken their part: he slides along them at full pace. Who
    // tells where he was `heading` keeps to that side, and so gets around a wall that he meets head on.
    Vec2 Slide(Vec2 place, Vec2 direction, float radius, Vec2 heading = {}) const;
    Vec2 KeepInside(Vec2 place) const;
    // The same place, unless it lies in a wall or beyond the fence.
    Vec2 FindFreePlace(Vec2 place) const;

private:
    Rect fence;
    std::vector<Rect> walls;
};
