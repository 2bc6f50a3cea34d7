#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/geometry.h"

// Identifies a picture in memory, both for the graphics card and for our own rasteriser. 0 is plain white.
using TextureId = std::uint32_t;

struct Vertex {
    Vec2 position;  // screen units, with y pointing down
    Vec2 uv;        // 0 to 1 in the texture

    bool operator==(const Vertex&) const = default;
};

// Four corners in the order top left, top right, bottom right, bottom left.
struct Quad {
    TextureId texture = 0;
    std::array<Vertex, 4> corners;
    Color color;
    std::uint32_t clip = 0;  // index into DrawList::clips

    bool operator==(const Quad&) const = default;
};

// Everything that one frame shows, back to front. The GPU and our own rasteriser draw the same list.
struct DrawList {
    std::vector<Quad> quads;
    std::vector<Rect> clips;  // entry 0 is the whole screen
    float pixelsPerUnit = 1;  // in the window or image; texts and pictures are drawn sharp at this scale

    void Clear(Vec2 screenSize, float newPixelsPerUnit = 1) {
        quads.clear();
        clips.assign(1, Rect{{0, 0}, screenSize});
        pixelsPerUnit = newPixelsPerUnit;
    }
};
