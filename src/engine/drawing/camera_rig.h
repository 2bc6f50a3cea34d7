#pragma once

#include "engine/drawing/camera.h"

// Carries a camera that fills the whole screen behind whatever it follows. Things keep their size on every
// shape of screen: a tablet sees more. The camera hangs below the rig, and so can shake on its own.
class CameraRig : public Component {
public:
    Ref<Object> followed;
    Vec2 offset;               // world units from `followed`
    float screenUnits = 56;    // on one unit of the world
    float lagSeconds = 0.15f;  // in which it makes up two thirds of the way

    // What is seen of the world.
    Rect GetView() const;

    void Wake() override;
    void Start() override;
    void Update() override;

private:
    void Approach(float part);

    Ref<Camera> camera;
};
