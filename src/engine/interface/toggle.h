#pragma once

#include "engine/interface/canvas.h"
#include "engine/interface/touch.h"

// A switch, or one of several tabs.
class Toggle : public Touchable {
public:
    Event<bool> OnValueChanged;
    Event<> OnClick;

    bool canSwitchOff = true;  // false for tabs: pressing the selected one only raises OnClick

    enum class Animate { No, Yes };
    enum class Notify { No, Yes };
    void SetIsOn(bool isOn, Animate animate = Animate::Yes, Notify notify = Notify::Yes);
    bool IsOn() const { return isOn; }

    // For drawing: 0 is off, 1 is on, and it glides from one to the other when the toggle is switched.
    float position = 0;

    void Tapped() override;

private:
    bool isOn = false;
};

// When one of its toggles is switched on, switches off the others. Put it on an object above them. No screen
// uses this yet: a row of tabs is a `ChoiceBar` (widgets/choice_bar.h).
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
