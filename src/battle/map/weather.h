#pragma once

#include "engine/drawing/visual.h"

// What drifts through the air of a place, also while the fight stands still: embers, leaves, mist, sand,
// snow.
class Weather : public Visual {
public:
    void Wake() override;
    void Update() override;
    void Draw(Painter& painter) override;

private:
    double way = 0;  // that the ground has passed by, in world units
};
