#include "engine/interface/frame.h"

#include <algorithm>

#include "engine/interface/theme.h"

void DrawDisc(Painter& painter, Rect area, Color color) {
    constexpr float radius = 60;  // in units of the drawing
    painter.DrawFrame(FindPicture(frames::disc), area, color, radius,
                      std::min(area.size.x, area.size.y) / 2 / radius);
}

void Frame::DrawWhole(Painter& painter, Rect area) const {
    if (picture == frames::disc) return DrawDisc(painter, area, color);
    painter.DrawFrame(FindPicture(picture), area, color, theme::frameCorner, cornerScale);
    if (picture != frames::button) return;
    // A light at the top makes it look like something to press.
    const Rect light = {area.position + Vec2{20, 13} * cornerScale,
                        {area.size.x - 40 * cornerScale, 9 * cornerScale}};
    DrawDisc(painter, light, Color{}.WithAlpha(0.47f));
}
