#include "widgets/unused/aspect_ratio_camera_controller.h"

#include <algorithm>

#include "engine/interface/canvas.h"

void AspectRatioCameraController::Wake() {
    constexpr float wideSize = 16;
    if (!mainCamera) mainCamera = Find<Camera>();
    if (mainCamera && IsTablet(GetScreenSize())) mainCamera->height = 2 * wideSize;
}

float AspectRatioCameraController::Remap(float value, float fromMin, float fromMax, float toMin,
                                         float toMax) {
    const float t = fromMin == fromMax ? 0 : std::clamp((value - fromMin) / (fromMax - fromMin), 0.0f, 1.0f);
    return toMin + (toMax - toMin) * t;
}

void AspectRatioCameraController::SetAspectRatioGameplay() {
    screenX = GetScreenSize().x;
    screenY = GetScreenSize().y;
    AspectRatio = screenY / screenX;
    newOrtographicSize =
        Remap(AspectRatio, minAspectRatio, maxAspectRatio, minOrtographicSize, maxOrtographicSize);
    newYPosition = Remap(newOrtographicSize, minOrtographicSize, maxOrtographicSize, minY, maxY);
    if (!mainCamera) return;
    mainCamera->height = 2 * newOrtographicSize;
    Object& camera = mainCamera->GetObject();
    const Vec3 position = camera.GetWorldPosition();
    camera.SetWorldPosition({position.x, newYPosition, position.z});
}
