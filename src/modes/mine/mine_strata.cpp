#include "modes/mine/mine_strata.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "modes/mine/mine_tile_unit.h"

namespace {

constexpr int rowsPerPicture = 6, rowsPerStratum = 5 * rowsPerPicture;
constexpr float seam = 1;  // by so much a picture lies over the one above it

constexpr MineStratum strata[] = {{"strata/soil/rock", Color::Hex(0xD89058)},
                                  {"strata/crystal/rock", Color::Hex(0xD884A8)},
                                  {"strata/ice/rock", Color::Hex(0x84D8E4)},
                                  {"strata/ruins/rock", Color::Hex(0xB0B860)},
                                  {"strata/magma/rock", Color::Hex(0xD8624C)}};

}  // namespace

const MineStratum& GetStratum(int depth) {
    return strata[std::max(depth, 0) / rowsPerStratum % std::ssize(strata)];
}

void MineRock::Draw(Painter& painter, Rect area) {
    const Vec2 size = {area.size.x, rowsPerPicture * mineTileSize + seam};
    const float firstPicture = std::floor((topDepth - overhang / mineTileSize) / rowsPerPicture);
    for (int depth = static_cast<int>(firstPicture) * rowsPerPicture;; depth += rowsPerPicture) {
        const float y = overhang + (static_cast<float>(depth) - topDepth) * mineTileSize;
        if (y >= area.size.y) return;
        painter.Draw(FindPicture(GetStratum(depth).rock), {area.position + Vec2{0, y}, size});
    }
}
