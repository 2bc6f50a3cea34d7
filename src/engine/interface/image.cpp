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
        case Image::Fill::FromBottom:
            area = {{area.position.x, area.position.y + missing.y}, {area.size.x, area.size.y - missing.y}};
            break;
        case Image::Fill::Clockwise:
            break;  // not a rectangle: see `DrawClockwise`
    }
    return area;
}

// Returns the largest area with these proportions that fits into the middle of `area`.
Rect FitInto(Rect area, Vec2 proportions) {
    if (proportions.x <= 0 || proportions.y <= 0) return area;
    const Vec2 size = proportions * std::min(area.size.x / proportions.x, area.size.y / proportions.y);
    return {area.Center() - size * 0.5f, size};
}

// Returns which part of a row the hand of a clock has passed over, to the right of the middle: its beginning
// and its end. The row is `dy` below the middle. `turn` is how far the hand has turned since it pointed up,
// in radians.
Vec2 FindPassed(float turn, float dy, float reach) {
    constexpr float quarter = pi / 2;
    if (turn <= 0) return {};
    if (turn >= 2 * quarter) return {0, reach};
    if (dy < 0) return {0, turn < quarter ? std::min(-dy * std::tan(turn), reach) : reach};
    return {turn > quarter ? std::min(dy * std::tan(2 * quarter - turn), reach) : reach, reach};
}

}  // namespace

void Image::Draw(Painter& painter, Rect area) {
    if (fill <= 0) return;
    if (fill >= 1) return DrawWhole(painter, area);
    if (fillFrom == Fill::Clockwise) return DrawClockwise(painter, area);
    painter.PushClip(CutToFill(area, fillFrom, fill));
    DrawWhole(painter, area);
    painter.PopClip();
}

// Draws the picture in thin rows, each cut off where the hand crosses it.
void Image::DrawClockwise(Painter& painter, Rect area) const {
    constexpr float rowHeight = 2;
    const Vec2 middle = area.Center();
    const float reach = area.size.x / 2, turn = fill * 2 * pi;
    for (float y = area.position.y; y < area.position.y + area.size.y; y += rowHeight) {
        const float dy = y + rowHeight / 2 - middle.y;
        // The left half is like the right one, but half a turn later.
        const Vec2 right = FindPassed(turn, dy, reach), left = FindPassed(turn - pi, -dy, reach);
        for (const Vec2 seen :
             {Vec2{middle.x + right.x, right.y - right.x}, Vec2{middle.x - left.y, left.y - left.x}}) {
            if (seen.y <= 0) continue;
            painter.PushClip({{seen.x, y}, {seen.y, rowHeight}});
            DrawWhole(painter, area);
            painter.PopClip();
        }
    }
}

void Image::DrawWhole(Painter& painter, Rect area) const {
    if (picture.empty()) return;
    if (picture == frames::plain) return painter.Fill(area, color);
    const Picture& drawn = FindPicture(picture);
    painter.Draw(drawn, stretched ? area : FitInto(area, drawn.drawing.size), color);
}

// Keeps the offset within a tile, because a large float cannot hold small steps.
void Pattern::Update() {
    const Vec2 moved = offset + drift * Now().frameSeconds;
    offset = {std::fmod(moved.x, tileSize.x), std::fmod(moved.y, tileSize.y)};
}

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
