#include "engine/drawing/svg.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/drawing/fill.h"
#include "engine/drawing/outlines.h"
#include "engine/drawing/svg_text.h"
#include "platform/log.h"

struct SvgGradient {
    bool isRadial = false;
    Vec2 from, to;  // for a radial gradient, the middle and a point on its rim
    struct Stop {
        float place;
        Color color;
    };
    std::vector<Stop> stops;
};

namespace {

using namespace svg;

// --- Shapes ---

// How shapes look. Groups pass their style on to everything in them.
struct Style {
    Affine toPixels;
    std::string_view fill = "#000000", stroke = "none";
    float opacity = 1, fillOpacity = 1, strokeOpacity = 1;
    float strokeWidth = 1;
    std::string_view cap, join, dashes;

    void Read(const Tag& tag) {
        for (const auto& [name, value] : tag.attributes) {
            if (name == "transform") toPixels = toPixels * ReadTransform(value);
            if (name == "fill") fill = value;
            if (name == "fill-opacity") fillOpacity = ReadNumber(value);
            if (name == "opacity") opacity *= ReadNumber(value);
            if (name == "stroke") stroke = value;
            if (name == "stroke-opacity") strokeOpacity = ReadNumber(value);
            if (name == "stroke-width") strokeWidth = ReadNumber(value);
            if (name == "stroke-linecap") cap = value;
            if (name == "stroke-linejoin") join = value;
            if (name == "stroke-dasharray") dashes = value;
        }
    }

    Stroke GetStroke() const {
        using enum Stroke::Cap;
        Stroke made;
        const float scale = std::sqrt(std::abs(toPixels.Determinant()));
        made.width = strokeWidth * scale;
        made.cap = cap == "round" ? Round : cap == "square" ? Square : Butt;
        made.join = join == "round"   ? Stroke::Join::Round
                    : join == "bevel" ? Stroke::Join::Bevel
                                      : Stroke::Join::Miter;
        for (Numbers numbers = {dashes}; numbers.IsNext();) made.dashes.push_back(numbers.Next() * scale);
        return made;
    }
};

std::vector<Outline> ReadOutlines(const Tag& tag, const Affine& toPixels) {
    const auto number = [&](std::string_view name) { return ReadNumber(tag.Get(name)); };
    Pen pen(toPixels);
    if (tag.name == "path") {
        ReadPath(tag.Get("d"), pen);
    } else if (tag.name == "rect") {
        const float rx = ReadNumber(tag.Get("rx"), number("ry")), ry = ReadNumber(tag.Get("ry"), rx);
        pen.AddBox({{number("x"), number("y")}, {number("width"), number("height")}}, {rx, ry});
    } else if (tag.name == "circle") {
        pen.AddEllipse({number("cx"), number("cy")}, {number("r"), number("r")});
    } else if (tag.name == "ellipse") {
        pen.AddEllipse({number("cx"), number("cy")}, {number("rx"), number("ry")});
    } else if (tag.name == "line") {
        pen.MoveTo({number("x1"), number("y1")});
        pen.LineTo({number("x2"), number("y2")});
    } else if (tag.name == "polygon" || tag.name == "polyline") {
        Numbers points = {tag.Get("points")};
        if (points.IsNext()) pen.MoveTo(points.NextPoint());
        while (points.IsNext()) pen.LineTo(points.NextPoint());
        if (tag.name == "polygon") pen.Close();
    } else {
        LogError(fmt::format("{} has a <{}>, which is not known", readNow, tag.name));
    }
    return std::move(pen.outlines);
}

// Calls `visit(edges, colour, opacity, toPixels)` for each fill and each stroke, from back to front.
// <use href="#name"/> draws one of `groups` again. That group must end earlier in the file, so that no group
// can contain itself.
template <class Visit>
void VisitShapes(std::string_view text, const std::map<std::string_view, std::string_view>& groups,
                 const Style& around, const Visit& visit) {
    std::vector<Style> styles = {around};  // one for each open group
    Tag tag;
    for (std::size_t at = 0; ReadTag(text, at, tag);) {
        if (tag.name == "defs") {
            if (!tag.closes) at = text.find("</defs", at);
        } else if (tag.name == "g") {
            if (tag.opens) styles.emplace_back(Style(styles.back())).Read(tag);
            if (tag.closes && styles.size() > 1) styles.pop_back();
        } else if (tag.name == "use" && tag.opens) {
            Style style = styles.back();
            style.Read(tag);
            const std::string_view name = tag.Get("href");
            const auto used = name.starts_with('#') ? groups.find(name.substr(1)) : groups.end();
            if (used != groups.end() &&
                used->second.data() + used->second.size() <= text.data() + tag.begin) {
                VisitShapes(used->second, groups, style, visit);
            } else {
                LogError(fmt::format("{} uses \"{}\", which is no earlier group", readNow, name));
            }
        } else if (tag.opens) {
            Style style = styles.back();
            style.Read(tag);
            const std::vector<Outline> outlines = ReadOutlines(tag, style.toPixels);
            if (style.fill != "none")
                visit(FindEdges(outlines), style.fill, style.opacity * style.fillOpacity, style.toPixels);
            if (style.stroke != "none" && style.strokeWidth > 0) {
                visit(FindStrokeEdges(outlines, style.GetStroke()), style.stroke,
                      style.opacity * style.strokeOpacity, style.toPixels);
            }
        }
    }
}

Gradient MakeGradient(const SvgGradient& source, float opacity, const Affine& toPixels) {
    Gradient gradient;
    gradient.isRadial = source.isRadial;
    const Vec2 way = source.to - source.from;
    // A linear gradient changes along `way`, and is the same across it.
    gradient.fromPixels =
        (toPixels * Affine{way.x, -way.y, way.y, way.x, source.from.x, source.from.y}).Inverse();
    if (source.stops.empty()) return gradient;
    std::size_t next = 0;  // the first stop after `place`
    for (std::size_t i = 0; i < gradient.colors.size(); ++i) {
        const float place = static_cast<float>(i) / static_cast<float>(gradient.colors.size() - 1);
        while (next < source.stops.size() && source.stops[next].place <= place) ++next;
        const SvgGradient::Stop& after = source.stops[std::min(next, source.stops.size() - 1)];
        const SvgGradient::Stop& before = source.stops[next > 0 ? next - 1 : 0];
        const float length = after.place - before.place;
        Color color =
            length > 0 ? Mix(before.color, after.color, (place - before.place) / length) : before.color;
        color.a = static_cast<std::uint8_t>(static_cast<float>(color.a) * opacity + 0.5f);
        gradient.colors[i] = ToPixel(color);
    }
    return gradient;
}

}  // namespace

// --- Drawings ---

SvgDrawing::SvgDrawing(std::string source, std::string name)
    : text(std::move(source)), name(std::move(name)) {
    readNow = this->name;
    const std::string_view all = text;
    int depth = 0;
    std::size_t groupBegin = 0;
    std::string_view groupName;
    SvgGradient* gradient = nullptr;
    Tag tag;
    for (std::size_t at = 0; ReadTag(all, at, tag);) {
        const auto number = [&](std::string_view name) { return ReadNumber(tag.Get(name)); };
        if (tag.name == "svg" && tag.opens) {
            Numbers box = {tag.Get("viewBox")};
            const Vec2 corner = box.NextPoint();
            area = {corner, box.NextPoint()};
            body = all.substr(tag.end);
        } else if (tag.name == "svg") {
            body = body.substr(0, static_cast<std::size_t>(all.data() + tag.begin - body.data()));
        } else if (tag.name == "linearGradient" && tag.opens) {
            gradient = &gradients[tag.Get("id")];
            gradient->from = {number("x1"), number("y1")};
            gradient->to = {number("x2"), number("y2")};
        } else if (tag.name == "radialGradient" && tag.opens) {
            gradient = &gradients[tag.Get("id")];
            gradient->isRadial = true;
            gradient->from = {number("cx"), number("cy")};
            gradient->to = gradient->from + Vec2{number("r"), 0};
        } else if (tag.name == "stop" && tag.opens && gradient) {
            const float opacity = ReadNumber(tag.Get("stop-opacity"), 1);
            gradient->stops.push_back(
                {number("offset"), FindColor(tag.Get("stop-color")).WithAlpha(opacity)});
        }

        if (depth == 1 && tag.opens) {
            groupBegin = tag.begin;
            groupName = tag.name == "g" ? tag.Get("id") : "";
        }
        if (tag.opens) ++depth;
        if (tag.closes) --depth;
        if (depth == 1 && tag.closes && !groupName.empty())
            groups[groupName] = all.substr(groupBegin, tag.end - groupBegin);
    }
}

SvgDrawing::~SvgDrawing() = default;

std::string_view SvgDrawing::BeginReading(std::string_view group) const {
    readNow = group.empty() ? name : fmt::format("{} \"{}\"", name, group);
    return group.empty() ? body : groups.at(group);
}

namespace {

// A box that grows to contain all edges.
struct Bounds {
    Vec2 min = {1e9f, 1e9f}, max = {-1e9f, -1e9f};

    void Add(const std::vector<Edge>& edges) {
        for (const Edge& edge : edges) {
            min = Least(min, edge.from);
            max = Greatest(max, edge.from);
        }
    }

    // Returns which pixels of an image of this size the box touches.
    PixelArea FindPixels(Vec2 size) const {
        constexpr float hair = 0.02f;  // a pixel that is covered by less than this is left out
        const auto first = [](float place) { return static_cast<int>(std::floor(place + hair)); };
        const auto last = [](float place) { return static_cast<int>(std::ceil(place - hair)); };
        const Vec2 from = Greatest(min, {}), to = Least(max, size);
        return {first(from.x), first(from.y), last(to.x), last(to.y)};
    }
};

}  // namespace

Rect SvgDrawing::FindBounds(std::string_view group) const {
    Bounds bounds;
    VisitShapes(BeginReading(group), groups, {},
                [&](const std::vector<Edge>& edges, auto...) { bounds.Add(edges); });
    const Rect seen = area.Overlap({bounds.min, bounds.max - bounds.min});
    return seen.size.x > 0 && seen.size.y > 0 ? seen : Rect{};
}

bool SvgDrawing::IsGlow(std::string_view group) const {
    const std::string_view shapes = BeginReading(group);
    if (shapes.find("<circle") == shapes.npos || shapes.find("url(#") == shapes.npos) return false;
    int count = 0;
    bool fades = false;
    VisitShapes(shapes, groups, {}, [&](const std::vector<Edge>&, std::string_view fill, auto...) {
        ++count;
        const SvgGradient* gradient = FindGradient(fill);
        fades =
            gradient && gradient->isRadial && !gradient->stops.empty() && gradient->stops.back().color.a == 0;
    });
    return count == 1 && fades;
}

const SvgGradient* SvgDrawing::FindGradient(std::string_view fill) const {
    if (!fill.starts_with("url(#")) return nullptr;
    const auto found = gradients.find(fill.substr(5, fill.size() - 6));
    return found == gradients.end() ? nullptr : &found->second;
}

Bitmap SvgDrawing::Rasterize(std::string_view group, float scale, Vec2& corner) const {
    // Pixels are counted from the drawing's corner, and nothing beyond its edges is drawn.
    const Affine toPixels = {scale, 0, 0, scale, -area.position.x * scale, -area.position.y * scale};
    struct Shape {
        std::vector<Edge> edges;
        std::string_view fill;
        float opacity;
        Affine toPixels;
    };
    std::vector<Shape> shapes;
    Bounds bounds;
    VisitShapes(
        BeginReading(group), groups, {toPixels},
        [&](std::vector<Edge> edges, std::string_view fill, float opacity, const Affine& shapeToPixels) {
            bounds.Add(edges);
            shapes.push_back({std::move(edges), fill, opacity, shapeToPixels});
        });
    const PixelArea used = bounds.FindPixels(area.size * scale);
    if (used.IsEmpty()) return {};

    Bitmap image(used.right - used.left + 2, used.bottom - used.top + 2);
    Filler filler(image, {1, 1, image.width - 1, image.height - 1}, used.left - 1, used.top - 1);
    for (const Shape& shape : shapes) {
        if (!shape.fill.starts_with("url(#")) {
            filler.Fill(shape.edges, {ToPixel(FindColor(shape.fill).WithAlpha(shape.opacity))});
            continue;
        }
        const SvgGradient* gradient = FindGradient(shape.fill);
        if (!gradient) {
            LogError(fmt::format("{} has no gradient for {}", readNow, shape.fill));
            continue;
        }
        const Gradient colors = MakeGradient(*gradient, shape.opacity, shape.toPixels);
        filler.Fill(shape.edges, {0, &colors});
    }
    corner = area.position +
             Vec2{static_cast<float>(used.left - 1), static_cast<float>(used.top - 1)} * (1 / scale);
    return image;
}
