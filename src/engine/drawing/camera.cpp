#include "engine/drawing/camera.h"

Affine Camera::WorldToScreen() const {
    const float scale = viewport.size.y / height;
    const Vec2 middle = viewport.Center();
    const Affine fromCamera = {scale, 0, 0, -scale, middle.x, middle.y};
    return fromCamera *
           Affine::From(GetObject().GetWorldPosition().Flat(), GetObject().angle, {1, 1}).Inverse();
}
Vec2 Camera::ToScreen(Vec3 world) const { return WorldToScreen() * world.Flat(); }
Vec3 Camera::ToWorld(Vec2 screen) const {
    const Vec2 world = WorldToScreen().Inverse() * screen;
    return {world.x, world.y, 0};
}

Vec3 FindOnScreen(Vec3 world) {
    const Camera* camera = Find<Camera>();
    if (!camera) return world;
    const Vec2 point = camera->ToScreen(world);
    return {point.x, point.y, 0};
}
