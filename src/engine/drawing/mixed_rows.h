#pragma once

#include <cstdint>

#include "engine/drawing/bitmap.h"

// For the rasteriser: when a picture is turned or scaled, each pixel is mixed from the four nearest ones of
// its texture. Places in a texture are fixed-point numbers with 16 bits for the fraction. Beyond its edges, a
// texture repeats its outermost pixels.

std::uint32_t MixTexels(const Bitmap& texture, int u, int v);

struct TargetRow {
    std::uint32_t* pixels;
    int count;  // pixels to draw
    int room;   // pixels up to the image's edge
};

// Where a row begins in the texture, and how far to move there for each pixel of the target.
struct TexturePath {
    int u, v, ux, vx;
    TexturePath From(int pixel) const { return {u + pixel * ux, v + pixel * vx, ux, vx}; }
};

// Draws the mixed pixels, multiplied by `tint`, under those that are already in the row.
void MixRow(TargetRow row, const Bitmap& texture, TexturePath path, std::uint32_t tint);
