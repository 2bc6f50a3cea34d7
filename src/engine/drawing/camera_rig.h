#pragma once

#include "engine/drawing/camera.h"

// Moves a camera along with the object `followed`. The camera fills the whole screen. Things have the same
// size in screen units everywhere, so a tablet shows more of the world. The camera is a child of the rig, so
// that it can shake on its own.
class CameraRig : public Component {
public:
    Ref<Object> followed;
    Vec2 offset;               // world units from `followed`
    float screenUnits = 56;    // per world unit
    float lagSeconds = 0.15f;  // the time in which it covers two thirds of the distance

    // The visible part of the world.
    Rect GetView() const;

    void Wake() override;
    void Start() override;
    void Update() override;

private:
    void Approach(float part);

    Ref<Camera> camera;
};
