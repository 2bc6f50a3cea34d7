#pragma once

#include "engine/interface/touch.h"

// Something to press. Other components of its object, and the objects below, give it its look.
class Button : public Touchable {
public:
    Event<> OnClick;
    Event<> OnPointerDown, OnPointerUp, OnPointerExit;

    bool pressAnimation = true;
    bool IsHeld() const { return !fingers.empty(); }

    // As if the player had tapped it, even if it is not interactable.
    void Click() { OnClick.Raise(); }

    void FingerDown(int finger, Vec2 point) override;
    void FingerUp(int finger, Vec2 point) override;
    void Tapped() override { Click(); }
    void FingerLeft(int /*finger*/) override { OnPointerExit.Raise(); }
    void Disabled() override;

private:
    void Zoom(float to, float seconds);
    std::vector<int> fingers;  // those that hold the button: a player may drum on it with two thumbs
};
