#pragma once

#include "engine/objects/object.h"

// A place along one axis. Its beginning and its end are each given as a part of the parent's length, plus a
// distance.
struct Span {
    float beginPart = 0, begin = 0, endPart = 0, end = 0;
    bool operator==(const Span&) const = default;
};

// Where something is in its parent, in units of the screen (at least 1080 wide, y points down). There are two
// spans, across and down. Each is attached to an edge or to the middle, or stretches with the parent:
//
//     {Left(24, 200), Top(10, 100)}      the same as At(24, 10, 200, 100)
//     {Right(24, 200), Middle(100)}      24 from the right edge, halfway down
//     {Stretch(24, 24), Bottom(0, 142)}  at the bottom, as wide as the parent except for 24 on both sides
//     Fill(12)                           the whole parent except for a rim of 12
struct Place {
    Span across, down;
    bool operator==(const Place&) const = default;
};

constexpr Span Left(float distance, float size) { return {0, distance, 0, distance + size}; }
constexpr Span Right(float distance, float size) { return {1, -distance - size, 1, -distance}; }
constexpr Span Top(float distance, float size) { return Left(distance, size); }
constexpr Span Bottom(float distance, float size) { return Right(distance, size); }
constexpr Span Middle(float size, float shift = 0) {
    return {0.5f, shift - size / 2, 0.5f, shift + size / 2};
}
constexpr Span Stretch(float before = 0, float behind = 0) { return {0, before, 1, -behind}; }

constexpr Place At(float x, float y, float width, float height) { return {Left(x, width), Top(y, height)}; }
constexpr Place Fill(float rim = 0) { return {Stretch(rim, rim), Stretch(rim, rim)}; }
constexpr Place Center(float width, float height) { return {Middle(width), Middle(height)}; }

// Makes an object part of the interface, with a size and a place. The object's `position` is the middle of
// the box, measured from the middle of its parent. It is only set when the layout changes, so tweens may
// move the object in between.
class Box : public Component {
public:
    Vec2 size;
    bool clips = false;  // cuts off the box and its content at the edges
    Vec2 scroll;         // how far the content is moved to the left and up

    // How the box is shown, apart from the object's own scale: so a button can shrink while something else
    // animates the object.
    bool shown = true;
    float zoom = 1, alpha = 1;
    // Set this while the object grows to a scale of 1: its pictures are then made only once, for that size.
    bool isGrowing = false;

    // Moves the object immediately.
    void SetPlace(const Place& place);
    const Place& GetPlace() const { return place; }

    // The box around the object's own middle, in which it draws.
    Rect GetArea() const { return {size * -0.5f, size}; }
    // The upright rectangle around the box on the screen.
    Rect GetScreenArea() const;

    // Moves everything below this box to its place, except the content of boxes that are not shown. This
    // happens automatically before drawing and touching; call it only if you need positions in between.
    void LayOut();

private:
    friend class Arrange;

    Rect FindArea() const;
    void MoveInto(Rect area);

    Place place = Fill();
    Vec2 parentSize;
    Vec2 fitted;  // the size that an `Arrange` found for the content; 0 if the place decides
    Rect area;    // in the parent, from its upper left corner
    Vec2 areaParentSize;
};

// Arranges the active children of its object one after the other. They keep their size. In a single column,
// they also keep their horizontal position; in a single row, the vertical one. If disabled, it leaves all of
// them where they are.
class Arrange : public Component {
public:
    int columns = 1;  // children side by side; 0 puts all into one row
    Vec2 gap;
    Vec2 rim;  // free space around all children
    // Where to put a row that does not fill the width: 0 at the left, 0.5 in the middle, 1 at the right.
    float align = 0;
    bool fits = false;  // the object grows and shrinks with its content

private:
    friend class Box;
    void LayOut(Box& box, const std::vector<Box*>& children) const;
};
