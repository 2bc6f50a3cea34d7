#pragma once

#include <string>

#include "engine/interface/canvas.h"

// A picture in its box, as large as possible without distortion.
class Image : public Drawable {
public:
    std::string picture;  // "icons/coin"; empty shows nothing, frames::plain a plain area
    bool stretched = false;

    // How much of the picture is visible, from 0 to 1, and whether it fills from a side or like a clock.
    enum class Fill { FromLeft, FromBottom, Clockwise };
    Fill fillFrom = Fill::FromLeft;
    float fill = 1;

    void Draw(Painter& painter, Rect area) override;

protected:
    virtual void DrawWhole(Painter& painter, Rect area) const;

private:
    void DrawClockwise(Painter& painter, Rect area) const;
};

// A picture that repeats in both directions and can drift. `offset` is in units of the screen.
class Pattern : public Drawable {
public:
    std::string picture;
    Vec2 tileSize = {200, 200};
    Vec2 offset;
    Vec2 drift;  // units a second

    void Update() override;
    void Draw(Painter& painter, Rect area) override;
};
