#pragma once

#include <string>

#include "engine/interface/canvas.h"

// As captions are drawn; mark-up stays as it is.
std::string Capitalize(std::string text);

// A text that never runs out of its box: it becomes smaller, or is broken into lines first.
class Label : public Drawable {
public:
    std::string text;  // with mark-up, see Painter::Write
    TextStyle style;   // its colour is not used: `color` is the text's
    Align align = Align::Left;
    float alignDown = 0.5f;  // 0 at the top of the box, 1 at its foot
    bool wraps = false;
    bool capitals = false;  // draws small letters as large ones

    // How small the text had to become: 1 is its full size.
    float FindScale() const;
    void Draw(Painter& painter, Rect area) override;

private:
    struct Fitted {
        std::string source, lines;  // the text it was made from, and that text broken into lines
        float size = 0, scale = 1;
        Vec2 area;
    };
    const Fitted& Fit(Vec2 area) const;

    mutable Fitted fitted;
};
