#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/geometry.h"

// A picture in memory, known by number to both back ends. 0 is plain white.
using TextureId = std::uint32_t;

struct Vertex {
    Vec2 position;  // screen units: 1080 wide, y points down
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
    std::vector<Rect> clips;  // 0 is the whole screen
    float pixelsPerUnit = 1;  // of the window or image it is meant for: texts and pictures are sharp there

    void Clear(Vec2 screenSize, float newPixelsPerUnit = 1) {
        quads.clear();
        clips.assign(1, Rect{{0, 0}, screenSize});
        pixelsPerUnit = newPixelsPerUnit;
    }
};
