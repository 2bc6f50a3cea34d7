#pragma once

#include "engine/interface/touch.h"

// Looks around a thing while a finger is dragged over it: sideways without end, up and down between two
// angles. Turning shows as a change of the width and the height.
class rotationCamera : public Touchable {
public:
    Vec3 startRotation;         // degrees, as all angles here
    float MinX = 0, MaxX = 80;  // of `rotY`
    float rotX = 0, rotY = 0;   // about the upright axis, and up and down
    float Speed = 1;            // for each unit that the finger moves
    Vec3 eulerRotation;

    void Start() override;
    void FingerDown(int, Vec2 point) override { finger = point; }
    void FingerDragged(int, Vec2 point) override;
    void Update() override;

private:
    Vec2 finger;
};
