#include "engine/interface/slider.h"

#include <algorithm>

#include "engine/interface/frame.h"
#include "engine/interface/theme.h"

float Slider::GetPart() const {
    return maximum > minimum ? std::clamp((value - minimum) / (maximum - minimum), 0.0f, 1.0f) : 0;
}

void Slider::Draw(Painter& painter, Rect area) {
    constexpr float outline = 3;
    DrawDisc(painter, area, theme::ink);
    DrawDisc(painter, area.Inset(outline), wellColor);
    const float part = GetPart();
    if (part <= 0) return;

    Rect bar = area.Inset(outline + rim);
    // The bar is never shorter than its round ends.
    const float length = std::max(bar.size.x * part, bar.size.y);
    if (fromRight) bar.position.x += bar.size.x - length;
    bar.size.x = length;
    DrawDisc(painter, bar, color);
    const Vec2 corner = {bar.size.y / 2, bar.size.y * 0.16f};
    const Rect light = {bar.position + corner, {length - bar.size.y, bar.size.y * 0.22f}};
    if (light.size.x > light.size.y) DrawDisc(painter, light, Color{}.WithAlpha(0.4f));
}
