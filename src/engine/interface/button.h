#pragma once

#include "engine/interface/frame.h"
#include "engine/interface/touch.h"

// Something to press. What it looks like lies on the same object and below it.
class Button : public Touchable {
public:
    Event<> OnClick;
    Event<> OnPointerDown, OnPointerUp, OnPointerExit;

    bool pressAnimation = true;
    bool IsHeld() const { return held; }

    // As if the player had tapped it; also when it is not interactable.
    void Click() { OnClick.Raise(); }

    void FingerDown(Vec2 point) override;
    void FingerUp(Vec2 point) override;
    void Tapped() override { Click(); }
    void FingerLeft() override { OnPointerExit.Raise(); }
    void Disabled() override;

private:
    void Zoom(float to, float seconds);
    bool held = false;
};

// A switch, or one of several tabs.
class Toggle : public Touchable {
public:
    Event<bool> OnValueChanged;
    Event<> OnToggleOn, OnToggleOff;  // may be raised by others without changing anything
    Event<> OnClick, OnPointerUp;

    bool canSwitchOff = true;  // false for tabs: pressing the chosen one only clicks

    enum class Animate { No, Yes };
    enum class Notify { No, Yes };
    void SetIsOn(bool isOn, Animate animate = Animate::Yes, Notify notify = Notify::Yes);
    bool IsOn() const { return isOn; }

    // 0 off, 1 on, between them while it moves. Whoever draws the toggle goes by it.
    float position = 0;

    void FingerUp(Vec2) override { OnPointerUp.Raise(); }
    void Tapped() override;

private:
    bool isOn = false;
};

// Switches off the others when one of its toggles goes on. Lies on an object above them.
class ToggleGroup : public Component {
public:
    void Add(Toggle& toggle);

private:
    void LeaveOnly(Toggle& chosen);
    std::vector<Ref<Toggle>> toggles;
};

// The look of a switch: a track with a knob.
class SwitchFace : public Drawable {
public:
    struct Colors {
        Color track, knob;
    };
    Colors off, on;

    SwitchFace();
    void Draw(Painter& painter, Rect area) override;
};
