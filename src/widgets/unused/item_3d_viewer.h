#pragma once

#include "engine/interface/touch.h"

// A model that the player turns with a finger. It grows while it is held, and turns back by itself. A turn
// around the vertical axis is drawn as a change of its width.
class Item3DViewer : public Touchable {
public:
    float viewerSensitivity = 0.5f;          // degrees for each unit the finger moves
    float returnSensitivity = 0.94f;         // part of the turn that is left after each frame
    Vec3 eulerRotation, startEulerRotation;  // degrees
    Vec3 startMousePosition, deltaMousePosition;
    float _scaleModifier = 1.3f, _scaleSensitivity = 0.2f;
    bool isActivated = true, mouseDown = false;

    void ActivateBehaviour() { isActivated = true; }
    void DeactivateBehaviour() { isActivated = false; }

    void FingerDown(int, Vec2 point) override;
    void FingerDragged(int, Vec2 point) override;
    void FingerUp(int, Vec2) override;
    void Update() override;

private:
    float grown = 1;
};
