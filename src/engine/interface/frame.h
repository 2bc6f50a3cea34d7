#pragma once

#include "engine/interface/image.h"

// A frame, such as those in theme.h: a drawing whose corners keep their size, tinted with `color`.
class Frame : public Image {
public:
    Frame() { picture = "frames/panel"; }

    float cornerScale = 1;

protected:
    void DrawWhole(Painter& painter, Rect area) const override;
};

// Draws a bar with round ends, or a circle if the area is square. There is no outline.
void DrawDisc(Painter& painter, Rect area, Color color);
