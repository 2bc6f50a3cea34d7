#include "engine/drawing/line_visual.h"

#include <algorithm>

#include "engine/drawing/textures.h"

namespace {

// White with transparent pixels above and below, which give lines soft edges.
const Picture& SoftWhite() {
    static const Picture white = [] {
        constexpr int height = 16;
        Bitmap bitmap(1, height);
        std::fill(bitmap.pixels.begin() + 1, bitmap.pixels.end() - 1, 0xFFFFFFFF);
        return WholeTexture(AddTexture(std::move(bitmap)));
    }();
    return white;
}

Vec2 Direction(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float length = way.Length();
    return length > 0 ? way * (1 / length) : Vec2{1, 0};
}

}  // namespace

void LineVisual::Draw(Painter& painter) {
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i) length += (points[i] - points[i - 1]).Length();
    if (length <= 0) return;

    // Returns the points on both sides of the line at point `i`. At a bend, they lie on the line that halves
    // the angle.
    const auto sides = [&](std::size_t i, float part) {
        const Vec2 before = Direction(points[i == 0 ? 0 : i - 1], points[i == 0 ? 1 : i]);
        const Vec2 after = i + 1 < points.size() ? Direction(points[i], points[i + 1]) : before;
        const Vec2 along = Direction({}, before + after);
        const float half = (startWidth + (endWidth - startWidth) * part) / 2;
        const Vec2 across = {-along.y * half, along.x * half};
        return std::pair(points[i] + across, points[i] - across);
    };
    const float thickness = std::max(startWidth, endWidth) * painter.GetPixelsPerUnit();
    const Picture& whole =
        picture.IsEmpty() ? SoftWhite() : Sharpen(picture, thickness / picture.drawing.size.y);
    float done = 0;
    auto [upper, lower] = sides(0, 0);
    for (std::size_t i = 1; i < points.size(); ++i) {
        const float begin = done / length;
        done += (points[i] - points[i - 1]).Length();
        const float end = done / length;
        const auto [nextUpper, nextLower] = sides(i, end);
        Picture piece = whole;
        piece.sharpness = 0;
        const float width = whole.uvMax.x - whole.uvMin.x;
        piece.uvMin.x = whole.uvMin.x + width * begin;
        piece.uvMax.x = whole.uvMin.x + width * end;
        painter.DrawBetween(piece, {upper, nextUpper, nextLower, lower},
                            Mix(startColor, endColor, (begin + end) / 2));
        upper = nextUpper, lower = nextLower;
    }
}
