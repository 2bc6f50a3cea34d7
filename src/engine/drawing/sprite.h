#pragma once

#include "engine/drawing/visual.h"

// A picture in the world. A negative scale of its object mirrors it.
class Sprite : public Visual {
public:
    Sprite() = default;
    explicit Sprite(std::string_view pictureName, Vec2 size = {});

    Picture picture;
    Color color;
    Vec2 size;  // of the whole drawing; if a side is 0, the drawing's proportions decide it
    // The point of the drawing that is at the object's position: {0.5f, 1} for feet.
    Vec2 anchor = {0.5f, 0.5f};

    // In world units, before the object's scale. Without a `size`, 100 units of the drawing are one world
    // unit.
    Vec2 GetSize() const;
    void Draw(Painter& painter) override;
};
