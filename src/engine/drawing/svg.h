#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/drawing/bitmap.h"

// A vector drawing, cut into the groups with an id that stand at its top level.
class SvgDrawing {
public:
    explicit SvgDrawing(std::string text);
    SvgDrawing(SvgDrawing&&) = delete;  // the groups point into the text

    Rect area;  // what the drawing shows, in its own units

    bool Has(std::string_view group) const { return group.empty() || groups.contains(group); }
    // The group alone (all of it when empty), at `scale` pixels for each unit. `corner` is where the image
    // begins, in units. Empty edges are cut off, but for one free pixel that keeps turned pictures smooth.
    Bitmap Rasterize(std::string_view group, float scale, Vec2& corner) const;

private:
    Bitmap RasterizeView(std::string_view group, Rect view, int width, int height) const;
    Rect FindBounds(std::string_view group) const;

    std::string text;
    std::string_view body, definitions;
    std::map<std::string_view, std::string_view> groups;
};
