#include "modes/mine/mine_strata.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "modes/mine/mine_tile_unit.h"

namespace {

constexpr int rowsPerPicture = 6, rowsPerStratum = 5 * rowsPerPicture;
constexpr float drawingWidth = 1523.2f, middleWidth = 1080;  // phones need only the middle
constexpr float seam = 1;                                    // how much a picture overlaps the one above it

const MineStratum strata[] = {{"strata/soil", Color::Hex(0xD89058)},
                              {"strata/crystal", Color::Hex(0xD884A8)},
                              {"strata/ice", Color::Hex(0x84D8E4)},
                              {"strata/ruins", Color::Hex(0xB0B860)},
                              {"strata/magma", Color::Hex(0xD8624C)}};

// Tablets are wider than the drawing, so each side is mirrored at its outer edge.
void DrawSide(Painter& painter, const Picture& side, Rect target, float edge) {
    const Affine own = painter.transform;
    painter.Draw(side, target);
    painter.transform = own * Affine::From({2 * edge, 0}, 0, {-1, 1});
    painter.Draw(side, target);
    painter.transform = own;
}

}  // namespace

const MineStratum& GetStratum(int depth) {
    return strata[std::max(depth, 0) / rowsPerStratum % std::ssize(strata)];
}

void MineRock::Draw(Painter& painter, Rect area) {
    const Vec2 size = {drawingWidth, rowsPerPicture * mineTileSize + seam};
    const float firstPicture = std::floor((topDepth - overhang / mineTileSize) / rowsPerPicture);
    for (int depth = static_cast<int>(firstPicture) * rowsPerPicture;; depth += rowsPerPicture) {
        const float y = overhang + (static_cast<float>(depth) - topDepth) * mineTileSize;
        if (y >= area.size.y) return;
        const Rect target = {area.position + Vec2{(area.size.x - drawingWidth) / 2, y}, size};
        const std::string& rock = GetStratum(depth).rock;
        if (area.size.x > middleWidth + seam) {
            DrawSide(painter, FindPicture(rock + "/left"), target, target.position.x + seam);
            DrawSide(painter, FindPicture(rock + "/right"), target, target.End().x - seam);
        }
        painter.Draw(FindPicture(rock + "/middle"), target);
    }
}
