#pragma once

#include "engine/objects/object.h"

class CameraRig;

// Glides between the views of grenade defense. In all of them the ground lies on the same line of the screen,
// unless what is watched flies too high for that.
class ParabolicCamera : public Component {
public:
    // All between these two places of the ground.
    void ShowSpan(float left, float right);
    // Close, with room before him.
    void ShowThrower(Vec2 grenade);
    // Draws back until `right` is seen, while the grenade keeps its place under the finger.
    void DrawBack(Vec2 grenade, float right);
    void Follow(Object& target);
    // Is there at once.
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
