#pragma once

#include "engine/interface/canvas.h"

// Darkens the whole screen except one control, and blocks touches on everything else.
class Highlight : public Drawable {
public:
    Highlight() { color = Color::Hex(0x0B0818, 0.935f); }

    enum class Gap { Touchable, OnlySeen };
    // If another control is shown already, the gap moves to this one.
    void Show(Box& control, Gap gap = Gap::Touchable);
    // Makes everything visible again, but only this box, if any, can be touched.
    void Block(Box* newFree = nullptr);
    void Dismiss();
    bool IsShown() const { return isBlocking; }

    bool ReceivesTouchAt(Vec2 point) const override;
    void Draw(Painter& painter, Rect area) override;

private:
    void FadeTo(float to);

    Ref<Box> control;  // the only one that is lit; null if nothing is darkened
    Ref<Box> free;     // the only one that takes touches
    bool isBlocking = false;
    Rect seen;  // where the control was last
    float strength = 0;
};
