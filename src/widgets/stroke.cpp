#include "widgets/stroke.h"

#include <cmath>
#include <numbers>

#include "engine/interface/frame.h"

void DrawStroke(Painter& painter, Vec2 from, Vec2 to, float width, Color color) {
    const Vec2 way = to - from;
    const float degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    const Affine before = painter.transform;
    painter.transform = before * Affine::From(from, degrees, {1, 1});
    DrawDisc(painter, {{-width / 2, -width / 2}, {std::hypot(way.x, way.y) + width, width}}, color);
    painter.transform = before;
}
