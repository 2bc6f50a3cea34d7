#pragma once

#include "engine/drawing/visual.h"

// A picture that stands in the world. A negative scale of its object mirrors it.
class Sprite : public Visual {
public:
    Sprite() = default;
    explicit Sprite(std::string_view pictureName, Vec2 size = {});

    Picture picture;
    Color color;
    Vec2 size;  // of the whole drawing; where it is 0, the drawing's own proportions decide
    Vec2 anchor = {0.5f,
                   0.5f};  // the part of the drawing that stands on the object's place; {0.5f, 1} for feet

    // World units, before the object's scale. A drawing without a size has 100 of its units on one of the
    // world.
    Vec2 GetSize() const;
    void Draw(Painter& painter) override;
};
