#pragma once

#include "engine/drawing/visual.h"

// A ray, a trail or a rope through two or more points.
class LineVisual : public Visual {
public:
    std::vector<Vec2> points;                  // in its object's space
    float startWidth = 0.1f, endWidth = 0.1f;  // world units
    Color startColor, endColor;
    Picture picture;  // stretched along the line; if empty, the line is plain

    void Draw(Painter& painter) override;
};
