#pragma once

#include "engine/objects/object.h"

// Shows a part of the world on the screen: `height` world units high, around the camera's position, in the
// area `viewport` (screen units).
class Camera : public Component {
public:
    float height = 10;
    Rect viewport = {{0, 0}, {1080, 1920}};
    Vec2 covered;  // how much buttons cover at each side and at the top; floating texts keep clear of it

    Affine WorldToScreen() const;
    Vec2 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec2 screen) const;
};
// Returns where on the screen a place in the world appears. Without a camera, returns the place itself.
Vec3 FindOnScreen(Vec3 world);
