#include "engine/interface/button.h"

#include "engine/interface/box.h"
#include "engine/interface/button_presses.h"
#include "engine/objects/tween.h"

namespace {

constexpr float pressedSize = 0.94f;
constexpr float pressSeconds = 0.06f, releaseSeconds = 0.18f;

}  // namespace

Event<>& OnAnyButtonPressed() {
    static Event<> event;
    return event;
}

void Button::Zoom(float to, float seconds) {
    Box* box = GetObject().Get<Box>();
    if (!box || !pressAnimation) return;
    tween::Kill(*this);
    tween::Count(*this, box->zoom, to, seconds, [box](float zoom) {
        box->zoom = zoom;
    }).SetEase(Ease::OutBack);
}

void Button::FingerDown(int finger, Vec2) {
    fingers.push_back(finger);
    OnAnyButtonPressed().Raise();
    Zoom(pressedSize, pressSeconds);
    OnPointerDown.Raise();
}

void Button::FingerUp(int finger, Vec2) {
    std::erase(fingers, finger);
    if (fingers.empty()) Zoom(1, releaseSeconds);
    OnPointerUp.Raise();
}

void Button::Disabled() { Zoom(1, 0); }
