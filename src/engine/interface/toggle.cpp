#include "engine/interface/toggle.h"

#include "engine/interface/frame.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"

namespace {

constexpr float slideSeconds = 0.15f;

}  // namespace

void Toggle::SetIsOn(bool newIsOn, Animate animate, Notify notify) {
    if (isOn == newIsOn) return;
    isOn = newIsOn;
    tween::Kill(*this);
    tween::To(*this, &Toggle::position, isOn ? 1.0f : 0.0f, animate == Animate::Yes ? slideSeconds : 0);
    if (notify == Notify::No) return;
    OnValueChanged.Raise(isOn);
}

void Toggle::Tapped() {
    if (!isOn || canSwitchOff) SetIsOn(!isOn);
    OnClick.Raise();
}

void ToggleGroup::Add(Toggle& toggle) {
    toggles.push_back(toggle);
    toggle.canSwitchOff = false;
    toggle.OnValueChanged.Add(*this, [this, added = Ref<Toggle>(toggle)](bool isOn) {
        if (isOn) LeaveOnly(*added);
    });
}

void ToggleGroup::LeaveOnly(Toggle& chosen) {
    for (const Ref<Toggle>& toggle : std::vector(toggles)) {
        if (toggle && toggle != &chosen) toggle->SetIsOn(false);
    }
}

SwitchFace::SwitchFace() : off{theme::well, theme::disabled}, on{theme::buy, theme::text} {}

void SwitchFace::Draw(Painter& painter, Rect area) {
    const Toggle* toggle = GetObject().Get<Toggle>();
    const float position = toggle ? toggle->position : 0;
    const auto draw = [&](Rect part, Color color) {
        constexpr float outline = 4;
        DrawDisc(painter, part, theme::ink);
        DrawDisc(painter, part.Inset(outline), color);
    };
    draw(area, Mix(off.track, on.track, position));
    const float side = area.size.y;
    draw({area.position + Vec2{(area.size.x - side) * position, 0}, {side, side}},
         Mix(off.knob, on.knob, position));
}
