#pragma once

#include "engine/objects/object.h"

// What of the world is seen: a piece `height` world units high around `position`, shown in `viewport` (screen
// units).
class Camera : public Component {
public:
    float height = 10;
    Rect viewport = {{0, 0}, {1080, 1920}};
    Vec2 covered;  // by buttons, at each side and at the top: floating texts keep clear of it

    Affine WorldToScreen() const;
    Vec2 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec2 screen) const;
};
// Where the camera shows a place of the world; the same place when there is no camera.
Vec3 FindOnScreen(Vec3 world);
