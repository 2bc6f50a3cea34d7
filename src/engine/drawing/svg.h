#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/drawing/bitmap.h"

struct SvgGradient;

// A vector drawing, cut into the groups with an id that stand at its top level. Knows what our drawings use:
// paths, boxes, ellipses and circles, lines, groups and their <use>, fading colours, dashes; anything else is
// told in the log.
class SvgDrawing {
public:
    explicit SvgDrawing(std::string text);
    ~SvgDrawing();
    SvgDrawing(SvgDrawing&&) = delete;  // the groups point into the text

    Rect area;  // what the drawing shows, in its own units

    bool Has(std::string_view group) const { return group.empty() || groups.contains(group); }
    // Where the group is; empty when it shows nothing.
    Rect FindBounds(std::string_view group) const;
    // Nothing but one circle that fades towards its rim: it has no edge that could blur.
    bool IsGlow(std::string_view group) const;
    // The group alone (all of it when empty), at `scale` pixels for each unit. `corner` is where the image
    // begins, in units. Empty edges are cut off, but for one free pixel that keeps turned pictures smooth.
    // Any thread may call this.
    Bitmap Rasterize(std::string_view group, float scale, Vec2& corner) const;

private:
    std::string_view FindText(std::string_view group) const {
        return group.empty() ? body : groups.at(group);
    }
    const SvgGradient* FindGradient(std::string_view fill) const;  // "url(#name)"; else none

    std::string text;
    std::string_view body;
    std::map<std::string_view, std::string_view> groups;
    std::map<std::string_view, SvgGradient> gradients;
};
