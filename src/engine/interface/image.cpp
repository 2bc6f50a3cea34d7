#include "engine/interface/image.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/interface/theme.h"

namespace {

Rect CutToFill(Rect area, Image::Fill from, float fill) {
    const Vec2 missing = area.size * (1 - fill);
    switch (from) {
        case Image::Fill::FromLeft:
            area.size.x -= missing.x;
            break;
        case Image::Fill::FromRight:
            area = {{area.position.x + missing.x, area.position.y}, {area.size.x - missing.x, area.size.y}};
            break;
        case Image::Fill::FromTop:
            area.size.y -= missing.y;
            break;
        case Image::Fill::FromBottom:
            area = {{area.position.x, area.position.y + missing.y}, {area.size.x, area.size.y - missing.y}};
            break;
        case Image::Fill::Clockwise:
            break;
    }
    return area;
}

// The largest area of these proportions, in the middle.
Rect FitInto(Rect area, Vec2 proportions) {
    if (proportions.x <= 0 || proportions.y <= 0) return area;
    const Vec2 size = proportions * std::min(area.size.x / proportions.x, area.size.y / proportions.y);
    return {area.Center() - size * 0.5f, size};
}

}  // namespace

void Image::Draw(Painter& painter, Rect area) {
    if (fill <= 0) return;
    if (fill < 1) painter.PushClip(CutToFill(area, fillFrom, fill));
    DrawWhole(painter, area);
    if (fill < 1) painter.PopClip();
}

void Image::DrawWhole(Painter& painter, Rect area) const {
    if (picture.empty()) return;
    if (picture == frames::plain) return painter.Fill(area, color);
    const Picture& drawn = FindPicture(picture);
    painter.Draw(drawn, stretched ? area : FitInto(area, drawn.drawing.size), color);
}

void Pattern::Update() { offset = offset + drift * Now().frameSeconds; }

void Pattern::Draw(Painter& painter, Rect area) {
    const Picture& tile = FindPicture(picture);
    const Vec2 first = {std::fmod(offset.x, tileSize.x), std::fmod(offset.y, tileSize.y)};
    painter.PushClip(area);
    for (float y = first.y - tileSize.y; y < area.size.y; y += tileSize.y) {
        for (float x = first.x - tileSize.x; x < area.size.x; x += tileSize.x) {
            painter.Draw(tile, {area.position + Vec2{x, y}, tileSize}, color);
        }
    }
    painter.PopClip();
}
