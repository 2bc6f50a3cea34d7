#include "engine/drawing/outlines.h"

#include <algorithm>

namespace {

constexpr float flatness = 0.08f;      // how many pixels the straight pieces may be off the curve
constexpr float shortestStep = 1e-3f;  // pixels; closer points count as one
constexpr float sharpestMiter = 4;     // times the line's width; longer corners are cut off

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

}  // namespace

// --- Drawing outlines ---

void Pen::MoveTo(Vec2 to) {
    outlines.push_back({{toPixels * to}});
    begin = place = to;
}

void Pen::LineTo(Vec2 to) {
    if (outlines.empty() || outlines.back().isClosed) MoveTo(place);
    outlines.back().points.push_back(toPixels * to);
    place = to;
}

void Pen::CurveTo(Vec2 firstPull, Vec2 secondPull, Vec2 to) {
    const Vec2 a = toPixels * place, b = toPixels * firstPull, c = toPixels * secondPull, d = toPixels * to;
    const float bend = std::max((a - b * 2 + c).Length(), (b - c * 2 + d).Length());
    const int pieces = std::clamp(static_cast<int>(std::ceil(std::sqrt(0.75f * bend / flatness))), 1, 100);
    if (outlines.empty() || outlines.back().isClosed) MoveTo(place);
    std::vector<Vec2>& points = outlines.back().points;
    for (int i = 1; i <= pieces; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(pieces), rest = 1 - t;
        points.push_back(a * (rest * rest * rest) + b * (3 * rest * rest * t) + c * (3 * rest * t * t) +
                         d * (t * t * t));
    }
    place = to;
}

void Pen::ArcTo(Vec2 radii, float angle, bool large, bool forward, Vec2 to) {
    radii = {std::abs(radii.x), std::abs(radii.y)};
    if (radii.x == 0 || radii.y == 0 || to == place) return LineTo(to);
    // Calculate from the middle between both ends, and with the ellipse as a circle of radius 1.
    const Vec2 half = Affine::From({}, angle, radii).Inverse() * ((place - to) * 0.5f);
    const float length = half.Length();
    const float grown = std::max(1.0f, length);  // enlarges an ellipse that is too small to reach both ends
    const float aside =
        std::sqrt(std::max(0.0f, 1 / (length * length) - 1)) * (large == forward ? -1.0f : 1.0f);
    const Vec2 centre = Vec2{half.y, -half.x} * aside;
    const Vec2 first = half - centre, last = half * -1 - centre;
    float sweep = std::atan2(last.y, last.x) - std::atan2(first.y, first.x);
    if (forward && sweep < 0) sweep += 2 * pi;
    if (!forward && sweep > 0) sweep -= 2 * pi;
    Affine circle = Affine::From({}, angle, radii * grown);
    const Vec2 middle = (place + to) * 0.5f + Affine::From({}, angle, radii) * centre;
    circle.x0 = middle.x, circle.y0 = middle.y;
    AddArc(circle, std::atan2(first.y, first.x), sweep);
    place = to;
}

void Pen::AddArc(const Affine& circle, float from, float sweep) {
    const int pieces = std::max(1, static_cast<int>(std::ceil(std::abs(sweep) / (pi / 2) - 1e-3f)));
    const float step = sweep / static_cast<float>(pieces);
    const float pull = 4.0f / 3 * std::tan(step / 4);
    for (int i = 0; i < pieces; ++i) {
        const float angle = from + step * static_cast<float>(i);
        const Vec2 a = {std::cos(angle), std::sin(angle)},
                   b = {std::cos(angle + step), std::sin(angle + step)};
        CurveTo(circle * (a + Vec2{-a.y, a.x} * pull), circle * (b - Vec2{-b.y, b.x} * pull), circle * b);
    }
}

void Pen::Close() {
    if (!outlines.empty()) outlines.back().isClosed = true;
    place = begin;
}

void Pen::AddEllipse(Vec2 middle, Vec2 radii) {
    if (radii.x <= 0 || radii.y <= 0) return;
    MoveTo({middle.x + radii.x, middle.y});
    AddArc({radii.x, 0, 0, radii.y, middle.x, middle.y}, 0, 2 * pi);
    Close();
}

void Pen::AddBox(const Rect& box, Vec2 cornerRadii) {
    if (box.size.x <= 0 || box.size.y <= 0) return;
    const Vec2 r = {std::min(cornerRadii.x, box.size.x / 2), std::min(cornerRadii.y, box.size.y / 2)};
    const Vec2 begin = box.position, end = box.position + box.size;
    const auto turn = [&](Vec2 corner, float from) {
        if (r.x > 0 && r.y > 0) AddArc({r.x, 0, 0, r.y, corner.x, corner.y}, from, pi / 2);
    };
    MoveTo({begin.x + r.x, begin.y});
    LineTo({end.x - r.x, begin.y});
    turn({end.x - r.x, begin.y + r.y}, -pi / 2);
    LineTo({end.x, end.y - r.y});
    turn({end.x - r.x, end.y - r.y}, 0);
    LineTo({begin.x + r.x, end.y});
    turn({begin.x + r.x, end.y - r.y}, pi / 2);
    LineTo({begin.x, begin.y + r.y});
    turn({begin.x + r.x, begin.y + r.y}, pi);
    Close();
}

// --- Edges ---

std::vector<Edge> FindEdges(const std::vector<Outline>& outlines) {
    std::vector<Edge> edges;
    for (const Outline& outline : outlines) {
        for (std::size_t i = 0; i < outline.points.size(); ++i) {
            edges.push_back({outline.points[i], outline.points[(i + 1) % outline.points.size()]});
        }
    }
    return edges;
}

namespace {

std::vector<Vec2> WithoutRepeats(const std::vector<Vec2>& points) {
    std::vector<Vec2> apart;
    for (const Vec2 point : points) {
        if (apart.empty() || (point - apart.back()).Length() > shortestStep) apart.push_back(point);
    }
    return apart;
}

// Builds a line from a bar for each straight piece, a slice for each corner and a cap for each end. Where
// possible, they touch without overlapping, because an overlap would draw soft edges twice.
class Stroker {
public:
    explicit Stroker(const Stroke& stroke) : stroke(stroke), radius(stroke.width / 2) {
        const float bend = std::clamp(1 - flatness / std::max(radius, flatness), 0.0f, 1.0f);
        arcStep = std::max(0.1f, 2 * std::acos(bend));
    }

    void Add(const Outline& outline) {
        std::vector<Vec2> points = WithoutRepeats(outline.points);
        const bool isLoop = outline.isClosed && points.size() > 2;
        if (isLoop && (points.front() - points.back()).Length() > shortestStep)
            points.push_back(points.front());
        if (points.size() < 2) {
            if (stroke.cap != Stroke::Cap::Butt && !points.empty()) {
                AddCap(points[0], {1, 0});
                AddCap(points[0], {-1, 0});
            }
            return;
        }
        const std::size_t last = points.size() - 1;
        std::vector<Vec2> directions;
        std::vector<float> lengths;
        for (std::size_t i = 0; i < last; ++i) {
            const Vec2 way = points[i + 1] - points[i];
            lengths.push_back(way.Length());
            directions.push_back(way * (1 / lengths[i]));
        }
        std::vector<Corner> corners(points.size());
        for (std::size_t i = isLoop ? 0 : 1; i < last; ++i) {
            const std::size_t before = i > 0 ? i - 1 : last - 1;
            corners[i] = FindCorner(points[i], directions[before], directions[i],
                                    std::min(lengths[before], lengths[i]));
            AddJoin(corners[i], points[i], directions[before], directions[i]);
        }
        if (isLoop) corners[last] = corners[0];
        for (std::size_t i = 0; i < last; ++i) {
            const Vec2 side = SideOf(directions[i]);
            const auto left = [&](std::size_t end) {
                return corners[end].turn < 0 ? corners[end].inner : points[end] - side;
            };
            const auto right = [&](std::size_t end) {
                return corners[end].turn > 0 ? corners[end].inner : points[end] + side;
            };
            edges.push_back({left(i), left(i + 1)});
            if (corners[i + 1].turn == 0) edges.push_back({left(i + 1), right(i + 1)});
            edges.push_back({right(i + 1), right(i)});
            if (corners[i].turn == 0) edges.push_back({right(i), left(i)});
        }
        if (isLoop) return;
        AddCap(points.front(), directions.front() * -1);
        AddCap(points.back(), directions.back());
    }

    std::vector<Edge> edges;

private:
    // The point where the inner borders of two pieces meet. `turn` is negative if the point is on the left
    // side, and 0 if there is no such point, for example because the pieces are too short. If there is one,
    // the ends of the bars and of the slice between them cancel each other out, so they are not even added:
    // they would be the longest edges of a thick line.
    struct Corner {
        float turn = 0;
        Vec2 inner;
    };
    Corner FindCorner(Vec2 point, Vec2 in, Vec2 out, float shorterPiece) const {
        const float turn = Cross(in, out), ahead = Dot(in, out);
        if (ahead <= 0 || std::abs(turn) * radius > (1 + ahead) * shorterPiece) return {};
        const Vec2 toInside = (SideOf(in) + SideOf(out)) * (1 / (1 + ahead));
        return {turn, turn > 0 ? point + toInside : point - toInside};
    }

    Vec2 SideOf(Vec2 direction) const { return Vec2{-direction.y, direction.x} * radius; }

    void AddLoop(std::initializer_list<Vec2> corners) {
        const Vec2* const corner = corners.begin();
        for (std::size_t i = 0; i < corners.size(); ++i) {
            edges.push_back({corner[i], corner[(i + 1) % corners.size()]});
        }
    }

    // Adds the two straight sides of a slice.
    void AddSides(Vec2 tip, Vec2 first, Vec2 last) {
        edges.push_back({tip, tip + first});
        edges.push_back({tip + last, tip});
    }

    // Adds an arc around `middle`, from `middle + first` to `middle + last`.
    void AddArc(Vec2 middle, Vec2 first, Vec2 last, float sweep) {
        const int pieces = std::max(1, static_cast<int>(std::ceil(std::abs(sweep) / arcStep)));
        const float step = sweep / static_cast<float>(pieces);
        const float c = std::cos(step), s = std::sin(step);
        Vec2 before = first;
        for (int i = 1; i <= pieces; ++i) {
            const Vec2 next =
                i == pieces ? last : Vec2{before.x * c - before.y * s, before.x * s + before.y * c};
            edges.push_back({middle + before, middle + next});
            before = next;
        }
    }

    // Fills the gap on the outer side of a corner.
    void AddJoin(const Corner& corner, Vec2 point, Vec2 in, Vec2 out) {
        const float turn = Cross(in, out), ahead = Dot(in, out);
        if (turn == 0 && ahead > 0) return;
        const Vec2 first = turn > 0 ? SideOf(in) * -1 : SideOf(out);
        const Vec2 last = turn > 0 ? SideOf(out) * -1 : SideOf(in);
        const bool isBlunt = 2 <= (1 + ahead) * sharpestMiter * sharpestMiter;
        if (corner.turn == 0) AddSides(point, first, last);
        if (stroke.join == Stroke::Join::Round) {
            AddArc(point, first, last, std::atan2(std::abs(turn), ahead));
        } else if (stroke.join == Stroke::Join::Miter && isBlunt) {
            const Vec2 peak = point + (first + last) * (1 / (1 + ahead));
            edges.push_back({point + first, peak});
            edges.push_back({peak, point + last});
        } else {
            edges.push_back({point + first, point + last});
        }
    }

    void AddCap(Vec2 end, Vec2 direction) {
        const Vec2 side = SideOf(direction), further = direction * radius;
        if (stroke.cap == Stroke::Cap::Round) {
            AddSides(end, side * -1, side);
            AddArc(end, side * -1, side, pi);
        }
        if (stroke.cap == Stroke::Cap::Square)
            AddLoop({end - side, end - side + further, end + side + further, end + side});
    }

    const Stroke& stroke;
    float radius, arcStep;
};

std::vector<Outline> CutIntoDashes(const Outline& outline, const std::vector<float>& dashes) {
    constexpr float shortestDash = 0.01f;  // pixels
    std::vector<Outline> pieces = {{{outline.points.front()}}};
    std::size_t dash = 0;  // even ones are drawn, odd ones are gaps
    float rest = std::max(dashes[0], shortestDash);
    const std::size_t lines = outline.points.size() - (outline.isClosed ? 0 : 1);
    for (std::size_t i = 0; i < lines; ++i) {
        Vec2 from = outline.points[i];
        const Vec2 to = outline.points[(i + 1) % outline.points.size()];
        float length = (to - from).Length();
        while (length > rest) {
            from = from + (to - from) * (rest / length);
            length -= rest;
            if (dash % 2 == 0) pieces.back().points.push_back(from);
            rest = std::max(dashes[++dash % dashes.size()], shortestDash);
            if (dash % 2 == 0) pieces.push_back({{from}});
        }
        rest -= length;
        if (dash % 2 == 0) pieces.back().points.push_back(to);
    }
    return pieces;
}

}  // namespace

std::vector<Edge> FindStrokeEdges(const std::vector<Outline>& outlines, const Stroke& stroke) {
    Stroker stroker(stroke);
    for (const Outline& outline : outlines) {
        if (stroke.dashes.empty()) {
            stroker.Add(outline);
        } else {
            for (const Outline& dash : CutIntoDashes(outline, stroke.dashes)) stroker.Add(dash);
        }
    }
    return std::move(stroker.edges);
}
