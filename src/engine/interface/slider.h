#pragma once

#include "engine/interface/canvas.h"

// A bar that fills from the left (or the right) as `value` goes from `minimum` to `maximum`.
class Slider : public Drawable {
public:
    float minimum = 0, maximum = 1, value = 0;
    Color wellColor;
    float rim = 4;  // of the well around the bar
    bool fromRight = false;

    // 0 to 1, also for a value outside, or a maximum of 0.
    float GetPart() const;
    void Draw(Painter& painter, Rect area) override;
};
