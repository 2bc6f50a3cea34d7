#include "widgets/unused/rotation_camera.h"

#include <cmath>

void rotationCamera::Start() {
    startRotation = eulerRotation;
    rotX = eulerRotation.y;
    rotY = eulerRotation.x;
}

void rotationCamera::FingerDragged(int, Vec2 point) {
    const Vec2 moved = {point.x - finger.x, finger.y - point.y};  // y points up
    finger = point;
    rotX += moved.x * Speed;
    // Outside its range, the angle can only move back.
    const bool mayRise = rotY<MaxX, maySink = rotY> MinX;
    if (moved.y < 0 ? mayRise : maySink) rotY -= moved.y * Speed;
}

void rotationCamera::Update() {
    eulerRotation = {rotY, rotX, 0};
    GetObject().scale = {std::cos(rotX * radiansPerDegree), std::cos(rotY * radiansPerDegree)};
}
