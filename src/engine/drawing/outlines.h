#pragma once

#include <vector>

#include "engine/geometry.h"

// Lines of vector drawings on their way to pixels. Places are pixels of the image they are meant for; curves
// are cut into pieces too short to be seen.
struct Outline {
    std::vector<Vec2> points;
    bool isClosed = false;
};

// Draws outlines as drawings describe them: in units, which `toPixels` moves, turns and stretches.
class Pen {
public:
    explicit Pen(const Affine& toPixels) : toPixels(toPixels) {}

    void MoveTo(Vec2 to);
    void LineTo(Vec2 to);
    void CurveTo(Vec2 firstPull, Vec2 secondPull, Vec2 to);
    // On an ellipse that is turned by `angle` degrees. Of the four ways there are, `large` takes one over
    // half the ellipse, and `forward` one in the direction of growing angles.
    void ArcTo(Vec2 radii, float angle, bool large, bool forward, Vec2 to);
    void Close();

    void AddEllipse(Vec2 middle, Vec2 radii);
    void AddBox(const Rect& box, Vec2 cornerRadii);

    Vec2 place;  // where it stands, in units
    std::vector<Outline> outlines;

private:
    // `circle` moves the unit circle to where the arc lies. Angles in radians.
    void AddArc(const Affine& circle, float from, float sweep);

    Affine toPixels;
    Vec2 begin;  // of this outline, in units
};

// A piece of the border around an area to be filled.
struct Edge {
    Vec2 from, to;
};

struct Stroke {
    enum class Cap { Butt, Round, Square } cap = Cap::Butt;
    enum class Join { Miter, Round, Bevel } join = Join::Miter;
    float width = 1;            // pixels
    std::vector<float> dashes;  // pixels drawn and left out in turns; none: a whole line
};

std::vector<Edge> FindEdges(const std::vector<Outline>& outlines);
std::vector<Edge> FindStrokeEdges(const std::vector<Outline>& outlines, const Stroke& stroke);
