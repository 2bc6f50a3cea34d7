#pragma once

#include "engine/interface/touch.h"

// Something to press. What it looks like lies on the same object and below it.
class Button : public Touchable {
public:
    Event<> OnClick;
    Event<> OnPointerDown, OnPointerUp, OnPointerExit;

    bool pressAnimation = true;
    bool IsHeld() const { return !fingers.empty(); }

    // As if the player had tapped it; also when it is not interactable.
    void Click() { OnClick.Raise(); }

    void FingerDown(int finger, Vec2 point) override;
    void FingerUp(int finger, Vec2 point) override;
    void Tapped() override { Click(); }
    void FingerLeft() override { OnPointerExit.Raise(); }
    void Disabled() override;

private:
    void Zoom(float to, float seconds);
    std::vector<int> fingers;  // that hold it: two thumbs may drum on it
};
