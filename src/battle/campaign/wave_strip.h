#pragma once

#include "engine/interface/canvas.h"

// Four numbered dots and the boss's skull on a bar that fills from wave to wave.
class WaveStrip : public Drawable {
public:
    float fill = 0;  // 0 at the first wave, 1 at the boss

    void Draw(Painter& painter, Rect area) override;
};
