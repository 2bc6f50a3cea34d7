#pragma once

#include <optional>

#include "engine/interface/touch.h"

// A stick that moves to wherever a finger comes down in its box, and follows a finger that pulls beyond its
// rim. Only one finger steers. The stick lets go of it when the app loses the focus or the stick is switched
// off.
class Joystick : public Touchable {
public:
    Ref<Object> base, knob;  // its pictures; the knob is in the base, the base in the box where it rests
    float reach = 90;        // screen units from the middle at which it is fully tilted

    // Raised with the stick's tilt: up to 1 long, with y pointing up as in the world; zero at rest.
    Event<Vec2> OnMoved;

    // Puts the stick back to rest. A finger that is still down takes it again when it moves.
    void Reset();

    void FingerDown(int id, Vec2 point) override;
    void FingerDragged(int, Vec2) override { FollowFinger(); }
    void FingerUp(int id, Vec2 point) override;
    void Update() override { finger ? FollowFinger() : TakeStrayFinger(); }
    void Disabled() override { Reset(); }
    void Focused(bool /*focused*/) override { Reset(); }

private:
    void TakeStrayFinger();
    void FollowFinger();
    void Steer(Vec2 point);

    std::optional<int> finger;
    Vec2 middle;
};
