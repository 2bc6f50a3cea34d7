#pragma once

#include "engine/interface/canvas.h"

// Darkens the whole screen but one control, and keeps touches from all but that.
class Highlight : public Drawable {
public:
    Highlight() { color = Color::Hex(0x0B0818, 0.935f); }

    enum class Gap { Touchable, OnlySeen };
    // Showing another control moves the gap there.
    void Show(Box& control, Gap gap = Gap::Touchable);
    // Lets all be seen again, and nothing be touched but this.
    void Block(Box* newFree = nullptr);
    void Dismiss();
    bool IsShown() const { return isBlocking; }

    bool ReceivesTouchAt(Vec2 point) const override;
    void Draw(Painter& painter, Rect area) override;

private:
    void FadeTo(float to);

    Ref<Box> control;  // that alone is lit; none while it only blocks
    Ref<Box> free;     // that alone takes touches
    bool isBlocking = false;
    Rect seen;  // where the control was last
    float strength = 0;
};
