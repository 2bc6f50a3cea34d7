#pragma once

#include "engine/interface/canvas.h"

// A bar that fills from the left (or the right) as `value` goes from `minimum` to `maximum`.
class Slider : public Drawable {
public:
    float minimum = 0, maximum = 1, value = 0;
    Color wellColor;
    float rim = 4;  // width of the well that shows around the bar
    bool fromRight = false;

    // Returns 0 to 1, even if the value is outside of the range or the maximum is 0.
    float GetPart() const;
    void Draw(Painter& painter, Rect area) override;
};
