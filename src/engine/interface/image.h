#pragma once

#include <string>

#include "engine/interface/canvas.h"

// A picture in its box, as large as fits without being pulled out of shape.
class Image : public Drawable {
public:
    std::string picture;  // "icons/coin"; empty shows nothing, frames::plain an even area
    bool stretched = false;

    // How much of it is seen, 0 to 1: from which side, or like the hand of a clock.
    enum class Fill { FromLeft, FromBottom, Clockwise };
    Fill fillFrom = Fill::FromLeft;
    float fill = 1;

    void Draw(Painter& painter, Rect area) override;

protected:
    virtual void DrawWhole(Painter& painter, Rect area) const;

private:
    void DrawClockwise(Painter& painter, Rect area) const;
};

// A picture that repeats in both directions and can drift: `offset` in units.
class Pattern : public Drawable {
public:
    std::string picture;
    Vec2 tileSize = {200, 200};
    Vec2 offset;
    Vec2 drift;  // units a second

    void Update() override;
    void Draw(Painter& painter, Rect area) override;
};
