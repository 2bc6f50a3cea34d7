#include "engine/interface/joystick.h"

#include <algorithm>

#include "engine/interface/box.h"
#include "engine/objects/tween.h"

namespace {

constexpr float deadZone = 0.12f;  // as a share of `reach`; a resting thumb trembles
constexpr float returnSeconds = 0.15f;

}  // namespace

void Joystick::FingerDown(int id, Vec2 point) {
    if (finger || !interactable) return;
    finger = id;
    middle = point;
    tween::Kill(*base);
    tween::Kill(*knob);
    Steer(point);
}

// Takes any finger that moves on the stick, such as one that came down while something covered it.
void Joystick::TakeStrayFinger() {
    for (const Touch& touch : GetTouches()) {
        if (touch.phase != TouchPhase::Moved) continue;
        const std::vector<Object*> hits = FindObjectsAt(touch.position);
        if (!hits.empty() && hits.front() == &GetObject()) return FingerDown(touch.finger, touch.position);
    }
}

void Joystick::FingerUp(int id, Vec2) {
    if (finger == id) Reset();
}

void Joystick::FollowFinger() {
    if (!finger) return;
    const auto touch = std::ranges::find(GetTouches(), *finger, &Touch::finger);
    if (touch == GetTouches().end() || touch->HasEnded() || !interactable) return Reset();
    Steer(touch->position);
}

void Joystick::Steer(Vec2 point) {
    Vec2 pull = point - middle;
    if (const float length = pull.Length(); length > reach) {
        pull = pull * (reach / length);
        middle = point - pull;
    }
    OnMoved.Raise(pull.Length() < deadZone * reach ? Vec2{} : Vec2{pull.x, -pull.y} * (1 / reach));
    const Vec2 place = middle - base->GetParent()->Get<Box>()->GetScreenArea().Center();
    base->position = {place.x, place.y, 0};
    knob->position = {pull.x, pull.y, 0};
}

void Joystick::Reset() {
    if (!finger) return;
    finger.reset();
    OnMoved.Raise({});
    if (!base || !knob) return;
    tween::MoveLocal(*knob, {}, returnSeconds);
    tween::MoveLocal(*base, {}, returnSeconds);
}
