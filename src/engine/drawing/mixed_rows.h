#pragma once

#include <cstdint>

#include "engine/drawing/bitmap.h"

// For the rasteriser: what is turned or scaled gets each pixel mixed from the four nearest ones of its
// texture. Places in a texture have 16 bits behind the point, and its outermost pixels go on for ever.

std::uint32_t MixTexels(const Bitmap& texture, int u, int v);

struct TargetRow {
    std::uint32_t* pixels;
    int count;  // to draw
    int room;   // up to the image's edge
};

// Where a row begins in the texture, and how far each pixel of the target moves there.
struct TexturePath {
    int u, v, ux, vx;
    TexturePath From(int pixel) const { return {u + pixel * ux, v + pixel * vx, ux, vx}; }
};

// Lays the mixed pixels, multiplied by `tint`, under the row.
void MixRow(TargetRow row, const Bitmap& texture, TexturePath path, std::uint32_t tint);
