#pragma once

#include <vector>

#include "engine/geometry.h"

// A line of a vector drawing, ready to be turned into pixels. Its points are in pixels of the target image;
// curves are cut into straight pieces that are too short to notice.
struct Outline {
    std::vector<Vec2> points;
    bool isClosed = false;
};

// Builds outlines from the commands in a drawing. Places are in the drawing's units; `toPixels` converts
// them.
class Pen {
public:
    explicit Pen(const Affine& toPixels) : toPixels(toPixels) {}

    void MoveTo(Vec2 to);
    void LineTo(Vec2 to);
    void CurveTo(Vec2 firstPull, Vec2 secondPull, Vec2 to);
    // Draws along an ellipse that is turned by `angle` degrees. Of the four possible arcs, `large` selects
    // those longer than half the ellipse, and `forward` those in the direction of growing angles.
    void ArcTo(Vec2 radii, float angle, bool large, bool forward, Vec2 to);
    void Close();

    void AddEllipse(Vec2 middle, Vec2 radii);
    void AddBox(const Rect& box, Vec2 cornerRadii);

    Vec2 place;  // where the pen is, in the drawing's units
    std::vector<Outline> outlines;

private:
    // `circle` transforms the unit circle into the ellipse that the arc is a part of. Angles are in radians.
    void AddArc(const Affine& circle, float from, float sweep);

    Affine toPixels;
    Vec2 begin;  // where the current outline begins, in the drawing's units
};

// A piece of the border around an area to be filled.
struct Edge {
    Vec2 from, to;
};

struct Stroke {
    enum class Cap { Butt, Round, Square } cap = Cap::Butt;
    enum class Join { Miter, Round, Bevel } join = Join::Miter;
    float width = 1;            // pixels
    std::vector<float> dashes;  // pixels drawn and left out in turn; if empty, the line is solid
};

std::vector<Edge> FindEdges(const std::vector<Outline>& outlines);
std::vector<Edge> FindStrokeEdges(const std::vector<Outline>& outlines, const Stroke& stroke);
