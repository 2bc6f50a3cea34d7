#include "widgets/small_components.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/content/content.h"
#include "framework/game_speed.h"
#include "platform/device.h"

const AssetClasses<UI_IconSO> iconClasses;

void UI_IconSO::Fields(FieldList& fields) { fields("icon", icon); }

void TTL::Start() { DestroyAfter(GetObject(), timeToLive / GetTarselTimeScale()); }

void VFXTimeScale::Wake() {
    if (auto* particles = GetObject().Get<ParticleSystem>()) particles->playSpeed = GetTarselTimeScale();
}

void RotateZ::Update() { GetObject().angle += rotationSpeed * Now().frameSeconds * 8; }

void WheelController::Update() {
    if (isRotating) GetObject().angle += rotateDirection.z * rotateSpeed * Now().frameSeconds;
}

void RawImageMover::Update() {
    const Vec2 tiles = Vec2{xSpeed, ySpeed} * Now().frameSeconds;
    rawImage->offset =
        rawImage->offset - Vec2{tiles.x * rawImage->tileSize.x, tiles.y * rawImage->tileSize.y};
}

void WorldScreenScaler::Refresh() {
    CachedWidth = static_cast<int>(GetScreenSize().x);
    CachedHeight = static_cast<int>(GetScreenSize().y);
}

void WorldScreenScaler::Update() {
    if (GetScreenSize() != Vec2{static_cast<float>(CachedWidth), static_cast<float>(CachedHeight)}) Refresh();
}

void ParticleSystem2DSortingLayerSetter::SetOrderLayer(int value) {
    for (Visual* visual : ParticleSystemsRenderers) visual->order += value;
}

void AspectRatioCameraController::Wake() {
    constexpr float wideScreen = 0.62f, wideSize = 16;
    const Vec2 screen = GetScreenSize();
    if (!mainCamera) mainCamera = Find<Camera>();
    if (mainCamera && TheDevice().isHandheld && screen.x / screen.y >= wideScreen) {
        mainCamera->height = 2 * wideSize;
    }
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

void Item3DViewer::FingerDown(Vec2 point) {
    if (!isActivated) return;
    startEulerRotation = eulerRotation;
    startMousePosition = {point.x, point.y, 0};
    deltaMousePosition = {};
    mouseDown = true;
}

void Item3DViewer::FingerDragged(Vec2 point) {
    if (!isActivated || !mouseDown) return;
    deltaMousePosition = Vec3{point.x, point.y, 0} - startMousePosition;
    eulerRotation = startEulerRotation;
    eulerRotation.y -= deltaMousePosition.x * viewerSensitivity;
}

void Item3DViewer::Update() {
    const float nearer = std::clamp(_scaleSensitivity, 0.0f, 1.0f);
    grown += ((mouseDown ? _scaleModifier : 1) - grown) * nearer;
    if (!mouseDown) eulerRotation = eulerRotation * returnSensitivity;
    GetObject().scale = {grown * std::cos(eulerRotation.y * radiansPerDegree), grown};
}
