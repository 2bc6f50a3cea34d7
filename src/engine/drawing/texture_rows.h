#pragma once

#include <cstdint>

#include "engine/drawing/bitmap.h"

// For the rasteriser: draws a row of a quad. That is a single colour, or pixels copied from a texture one to
// one, or, where a picture is turned or scaled, pixels mixed from the four nearest ones.
//
// Places in a texture are fixed-point numbers with 16 bits for the fraction. Beyond its edges, a texture
// repeats its outermost pixels.

// Returns the mixture of the four pixels around this place.
std::uint32_t MixTexels(const Bitmap& texture, int u, int v);

struct TargetRow {
    std::uint32_t* pixels;
    int count;  // pixels to draw
    int room;   // pixels up to the end of what this thread may write, which can be some rows further down
};

// Where a row begins in the texture, and how far to move there for each pixel of the target.
struct TexturePath {
    int u, v, ux, vx;
    TexturePath From(int pixel) const { return {u + pixel * ux, v + pixel * vx, ux, vx}; }
};

// Draws the pixels of the texture, multiplied by `tint`, under those that are already in the row.
void DrawRow(TargetRow row, const Bitmap& texture, TexturePath path, std::uint32_t tint);
