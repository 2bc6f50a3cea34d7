#pragma once

#include "engine/objects/object.h"

// One direction of a place: where it begins and ends, each a part of the parent's length and a distance from
// there.
struct Span {
    float beginPart = 0, begin = 0, endPart = 0, end = 0;
    bool operator==(const Span&) const = default;
};

// Where something lies in its parent, in units of the screen (1080 wide, y points down). Two spans, across
// and down, each held by an edge, by the middle, or stretched with the parent:
//
//     {Left(24, 200), Top(10, 100)}      At(24, 10, 200, 100) is the same, as a picture measures it
//     {Right(24, 200), Middle(100)}      24 from the right edge, at half height
//     {Stretch(24, 24), Bottom(0, 142)}  as wide as the parent without 24 on both sides, at its foot
//     Fill(12)                           the parent without a rim of 12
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

// Makes an object part of the interface: it has a size and a place. The object's `position` is the middle of
// the box, measured from the middle of its parent. It is written only when the place or the parent changes,
// so tweens may move the object in between.
class Box : public Component {
public:
    Vec2 size;
    bool clips = false;  // neither it nor what lies inside is seen beyond the edge
    Vec2 scroll;         // how far what lies inside is pushed to the left and up

    // For the animations of the control itself, beside those of its owner.
    bool shown = true;
    float zoom = 1, alpha = 1;
    // While its object grows to the scale of 1, what lies inside is drawn once, for that size.
    bool isGrowing = false;

    // The object moves at once.
    void SetPlace(const Place& place);
    const Place& GetPlace() const { return place; }

    // The box around the object's own middle, in which it draws.
    Rect GetArea() const { return {size * -0.5f, size}; }
    // The upright rectangle around it on the screen.
    Rect GetScreenArea() const;

    // Puts everything below where it belongs, but for what lies in a box that is not shown. Whoever draws or
    // touches does so; call it to know positions in between.
    void LayOut();

private:
    friend class Arrange;

    Rect FindArea() const;
    void MoveInto(Rect area);

    Place place = Fill();
    Vec2 parentSize;
    Vec2 fitted;  // the size that an `Arrange` found for what lies inside; 0 where the place decides
    Rect area;    // in the parent, from its upper left corner
    Vec2 areaParentSize;
};

// Lays the active children of its object one behind the other, in their order. They keep their size; where a
// line leaves them free they keep their place. Switched off, it leaves all of them where they are.
class Arrange : public Component {
public:
    int columns = 1;  // side by side; 0 puts all into one row
    Vec2 gap;
    Vec2 rim;  // free on both sides of them all
    // Where a line that is too short stands: 0 at the left, 0.5 in the middle, 1 at the right.
    float align = 0;
    bool fits = false;  // the object grows and shrinks with what it holds

private:
    friend class Box;
    void LayOut(Box& box, const std::vector<Box*>& children) const;
};
