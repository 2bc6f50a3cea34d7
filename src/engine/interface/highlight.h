#pragma once

#include "engine/interface/canvas.h"

// Darkens the whole screen but one control, and keeps touches from all but that.
class Highlight : public Drawable {
public:
    Highlight() { color = Color::Hex(0x0B0818, 0.935f); }

    // Showing another control moves the gap there. A colour with alpha 0 still keeps touches away.
    void Show(Box& control);
    void Dismiss(std::function<void()> then = {});
    bool IsShown() const { return static_cast<bool>(control); }

    bool ReceivesTouchAt(Vec2 point) const override;
    void Draw(Painter& painter, Rect area) override;

private:
    Rect FindGap() const;

    Ref<Box> control;
    float strength = 0;
};
