#pragma once

#include "engine/interface/build.h"

// A hand that taps a control, and follows it across the screen.
class PointingHand : public Drawable {
public:
    bool comesFromAbove = false;  // otherwise from below, if there is room

    // Null makes the hand disappear.
    void PointAt(Object* control);
    bool IsPointing() const { return static_cast<bool>(target); }

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    Ref<Box> target;
    Vec2 tip;  // the middle of the control, in screen coordinates
    float presence = 0, beat = 0;
};

// The parent must be as large as the screen.
PointingHand& AddFreeHand(Parent parent, std::string name);
