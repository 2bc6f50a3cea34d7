#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/drawing/bitmap.h"

struct SvgGradient;

// A vector drawing. Its groups can be drawn one by one if they have an id and are at the top level. It
// supports paths, boxes, ellipses and circles, lines, polygons, groups and their <use>, gradients, dashes.
// Other tags are logged, other attributes ignored.
class SvgDrawing {
public:
    // Faults are logged with this name and that of the group.
    explicit SvgDrawing(std::string text, std::string name = "a drawing");
    ~SvgDrawing();
    SvgDrawing(SvgDrawing&&) = delete;  // the groups point into the text

    Rect area;  // what the drawing shows, in its own units

    bool Has(std::string_view group) const { return group.empty() || groups.contains(group); }
    // Returns the group's place, which is empty if the group shows nothing.
    Rect FindBounds(std::string_view group) const;
    // Whether the group is only a circle that fades towards its rim. Such a circle has no edge that could
    // blur.
    bool IsGlow(std::string_view group) const;
    // Draws only this group, or everything if `group` is empty, at `scale` pixels per unit. `corner` becomes
    // the place in the drawing where the image begins. Empty edges are cut off, except for one free pixel
    // that keeps turned pictures smooth. Any thread may call this.
    Bitmap Rasterize(std::string_view group, float scale, Vec2& corner) const;

private:
    std::string_view BeginReading(std::string_view group) const;
    const SvgGradient* FindGradient(std::string_view fill) const;  // for "url(#name)"; otherwise null

    std::string text, name;
    std::string_view body;
    std::map<std::string_view, std::string_view> groups;
    std::map<std::string_view, SvgGradient> gradients;
};
