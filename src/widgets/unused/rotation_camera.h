#pragma once

#include "engine/interface/touch.h"

// Lets the player look around an object by dragging a finger over it: sideways without limit, up and down
// between two angles. Turning is drawn as a change of width and height.
class rotationCamera : public Touchable {
public:
    Vec3 startRotation;         // degrees, like all angles here
    float MinX = 0, MaxX = 80;  // of `rotY`
    float rotX = 0, rotY = 0;   // around the vertical axis, and up and down
    float Speed = 1;            // degrees for each unit that the finger moves
    Vec3 eulerRotation;

    void Start() override;
    void FingerDown(int, Vec2 point) override { finger = point; }
    void FingerDragged(int, Vec2 point) override;
    void Update() override;

private:
    Vec2 finger;
};
