#pragma once

#include <string>

#include "engine/interface/canvas.h"

// Returns the text in capitals, as captions are drawn. Mark-up stays as it is.
std::string Capitalize(std::string text);

// A text that becomes smaller if it is wider than its box. With `wraps`, it is first broken into lines, and
// must also fit the box's height.
class Label : public Drawable {
public:
    std::string text;  // with mark-up, see Painter::Write
    TextStyle style;   // its colour is ignored: the text has `color`
    Align align = Align::Left;
    float alignDown = 0.5f;  // 0 at the top of the box, 1 at the bottom
    bool wraps = false;
    bool capitals = false;  // draws the text in capitals

    // Returns how much smaller the text had to become: 1 is its full size.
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
