#pragma once

#include "engine/drawing/visual.h"

// Things that drift through the air, such as embers, leaves or snow, even while the fight is stopped.
class Weather : public Visual {
public:
    void Wake() override;
    void Update() override;
    void Draw(Painter& painter) override;

private:
    double way = 0;  // how far the ground has scrolled, in world units
};
