#pragma once

#include "engine/drawing/camera.h"

// Fits the visible part of the battle to the shape of the screen.
class AspectRatioCameraController : public Component {
public:
    Camera* mainCamera = nullptr;
    float screenX = 0, screenY = 0;
    float minAspectRatio = 1.33f, maxAspectRatio = 2.22f;
    float minY = 0, maxY = 0;
    float minOrtographicSize = 5, maxOrtographicSize = 6;  // half of the visible height
    float AspectRatio = 0, newOrtographicSize = 0, newYPosition = 0;

    void Wake() override;
    // Fits the camera to the screen's shape, within the limits of the smallest and the largest ratio.
    void SetAspectRatioGameplay();
    static float Remap(float value, float fromMin, float fromMax, float toMin, float toMax);
};
