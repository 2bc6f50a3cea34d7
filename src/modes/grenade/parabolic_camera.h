#pragma once

#include "engine/objects/object.h"

class CameraRig;

// Moves smoothly between the views of grenade defense. In most of them, the ground is at the same height on
// the screen.
class ParabolicCamera : public Component {
public:
    // Shows everything between these two places on the ground.
    void ShowSpan(float left, float right);
    // Shows the thrower from close by, with room in front of him.
    void ShowThrower(Vec2 grenade);
    // Zooms out until `right` is visible. The grenade stays at the same place on the screen.
    void DrawBack(Vec2 grenade, float right);
    void Follow(Object& target);
    // Jumps straight to the chosen view.
    void Cut();

    void Wake() override;
    void Update() override;

private:
    void Aim(float x, float screenUnits);

    CameraRig* rig = nullptr;
    Object* focus = nullptr;
    Ref<Object> followed;
    float wantedScreenUnits = 1;
};
