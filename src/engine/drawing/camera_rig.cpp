#include "engine/drawing/camera_rig.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/canvas.h"

void CameraRig::Wake() {
    Create("Camera", &GetObject(), [this](Object& object) { camera = object.Add<Camera>(); });
}

void CameraRig::Start() { Approach(1); }

void CameraRig::Update() { Approach(1 - std::exp(-Now().frameSeconds / lagSeconds)); }

void CameraRig::Approach(float part) {
    camera->viewport = {{}, GetScreenSize()};
    camera->height = GetScreenSize().y / screenUnits;
    if (!followed) return;
    Vec3& place = GetObject().position;
    place = place + (followed->GetWorldPosition() + Vec3{offset.x, offset.y, 0} - place) * part;
}

Rect CameraRig::GetView() const {
    const Vec2 size = GetScreenSize() * (1 / screenUnits);
    return {GetObject().position.Flat() - size * 0.5f, size};
}
