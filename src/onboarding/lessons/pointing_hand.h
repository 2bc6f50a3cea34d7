#pragma once

#include "engine/interface/build.h"

// A hand that taps a control, wherever that is on the screen and wherever it moves.
class PointingHand : public Drawable {
public:
    bool comesFromAbove = false;  // else from below, where there is room

    // None: it leaves.
    void PointAt(Object* control);
    bool IsPointing() const { return static_cast<bool>(target); }

    void Update() override;
    void Draw(Painter& painter, Rect area) override;

private:
    Ref<Box> target;
    Vec2 tip;  // of the finger, on the screen
    float presence = 0, beat = 0;
};

// The parent is as large as the screen.
PointingHand& AddFreeHand(Parent parent, std::string name);
