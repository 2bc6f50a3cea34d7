#include "widgets/unused/item_3d_viewer.h"

#include <algorithm>
#include <cmath>

void Item3DViewer::FingerDown(int, Vec2 point) {
    if (!isActivated) return;
    startEulerRotation = eulerRotation;
    startMousePosition = {point.x, point.y, 0};
    deltaMousePosition = {};
    mouseDown = true;
}

void Item3DViewer::FingerDragged(int, Vec2 point) {
    if (!isActivated || !mouseDown) return;
    deltaMousePosition = Vec3{point.x, point.y, 0} - startMousePosition;
    eulerRotation = startEulerRotation;
    eulerRotation.y -= deltaMousePosition.x * viewerSensitivity;
}

void Item3DViewer::FingerUp(int, Vec2) {
    mouseDown = false;
    eulerRotation.y = std::remainder(eulerRotation.y, 360.0f);  // turns back the shorter way
}

void Item3DViewer::Update() {
    const float nearer = std::clamp(_scaleSensitivity, 0.0f, 1.0f);
    grown += ((mouseDown ? _scaleModifier : 1) - grown) * nearer;
    if (!mouseDown) eulerRotation = eulerRotation * returnSensitivity;
    GetObject().scale = {grown * std::cos(eulerRotation.y * radiansPerDegree), grown};
}
