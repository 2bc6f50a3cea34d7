#include "engine/interface/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/clock.h"

namespace {

constexpr float following = 25;      // how fast it adopts the finger's speed: softens jerks, notices pauses
constexpr float slowestFlick = 200;  // units per second; anything slower is just a trembling finger
constexpr float slowing = 0.05f;     // the part of its speed that is left after a second
constexpr float springBack = 12;     // how fast it returns from beyond the end, per second
constexpr float resistance = 0.45f;  // how much of a finger's movement counts beyond the end
constexpr float stillSpeed = 8;      // units per second
constexpr float wayOfNotch = 150;    // units that the list moves for each notch of the mouse wheel
constexpr float gliding = 16;        // speed, as a multiple of the remaining distance

Box* FindContent(const ScrollView& view) {
    const auto& children = view.GetObject().GetChildren();
    return children.empty() ? nullptr : children.front()->Get<Box>();
}

float Beyond(float offset, float limit) { return offset - std::clamp(offset, 0.0f, limit); }

}  // namespace

Vec2 ScrollView::FindLimit() const {
    const Box *own = GetObject().Get<Box>(), *content = FindContent(*this);
    if (!own || !content) return {};
    return {std::max(content->size.x - own->size.x, 0.0f), std::max(content->size.y - own->size.y, 0.0f)};
}

void ScrollView::SetNormalizedPosition(float position) {
    const Vec2 limit = FindLimit();
    (vertical ? offset.y : offset.x) = (vertical ? limit.y : limit.x) * (1 - position);
    speed = {};
    wayLeft = 0;
}

void ScrollView::BringIntoView(const Box& box) {
    Box* own = GetObject().Get<Box>();
    if (!own) return;
    speed = {};
    const Rect seen = own->GetScreenArea(), wanted = box.GetScreenArea();
    const auto missing = [](float seenFrom, float seenLength, float from, float length) {
        if (from < seenFrom) return from - seenFrom;
        return std::max(from + length - seenFrom - seenLength, 0.0f);
    };
    if (vertical) offset.y += missing(seen.position.y, seen.size.y, wanted.position.y, wanted.size.y);
    if (horizontal) offset.x += missing(seen.position.x, seen.size.x, wanted.position.x, wanted.size.x);
    own->scroll = offset;
    own->LayOut();
}

void ScrollView::ScrollBy(float way) {
    const float along = vertical ? offset.y : offset.x, end = vertical ? FindLimit().y : FindLimit().x;
    wayLeft = std::clamp(along + wayLeft + way, 0.0f, end) - along;
    speed = {};
}

void SendWheel(Vec2 point, float notches) {
    const std::vector<Object*> hits = FindObjectsAt(point);
    for (Object* object = hits.empty() ? nullptr : hits.front(); object; object = object->GetParent()) {
        auto* view = object->Get<ScrollView>();
        if (view && view->IsActive() && view->interactable) return view->ScrollBy(notches * wayOfNotch);
    }
}

void ScrollView::Update() {
    const float seconds = Now().frameSeconds;
    const float glided = std::abs(wayLeft) < 1 ? wayLeft : wayLeft * std::min(gliding * seconds, 1.0f);
    (vertical ? offset.y : offset.x) += glided;
    wayLeft -= glided;
    if (!fingers.empty()) {
        AdoptSpeed();
    } else if (seconds > 0) {
        const Vec2 limit = FindLimit();
        const auto runOn = [&](float& along, float& pace, float end) {
            along += pace * seconds;
            pace = std::abs(pace) < stillSpeed ? 0 : pace * std::pow(slowing, seconds);
            const float beyond = Beyond(along, end);
            if (!elastic || beyond == 0) return;
            pace = 0;
            along -= std::abs(beyond) < 0.5f ? beyond : beyond * std::min(springBack * seconds, 1.0f);
        };
        runOn(offset.x, speed.x, limit.x);
        runOn(offset.y, speed.y, limit.y);
    }
    if (Box* box = GetObject().Get<Box>()) box->scroll = offset;
}

void ScrollView::AdoptSpeed() {
    const float seconds = Now().frameSeconds;
    if (seconds <= 0) return;
    speed = speed + (way * (1 / seconds) - speed) * std::min(following * seconds, 1.0f);
    way = {};
}

void ScrollView::FingerDown(int finger, Vec2 point) {
    fingers[finger] = point;
    way = speed = {};
    wayLeft = 0;
}

void ScrollView::FingerDragged(int finger, Vec2 point) {
    const Vec2 last = std::exchange(fingers[finger], point), limit = FindLimit();
    const Vec2 step = {horizontal ? last.x - point.x : 0, vertical ? last.y - point.y : 0};
    way = way + step;
    const auto drag = [&](float& along, float part, float end) {
        along += elastic && Beyond(along, end) != 0 ? part * resistance : part;
    };
    drag(offset.x, step.x, limit.x);
    drag(offset.y, step.y, limit.y);
}

void ScrollView::FingerUp(int finger, Vec2) {
    fingers.erase(finger);
    // The last movement may have taken only a part of the frame, so it must not weaken a flick.
    if (way.Length() > speed.Length() * Now().frameSeconds) AdoptSpeed();
    if (speed.Length() < slowestFlick) speed = {};
}

// A finger that comes down on a list in fast motion stops it, even if it hits a button.
bool ScrollView::CatchesFinger() { return interactable && speed.Length() > slowestFlick; }

// If everything is in view already, a press that slips stays with its button.
bool ScrollView::TakesOver(Vec2 movement) {
    const bool sideways = std::abs(movement.x) > std::abs(movement.y);
    const Vec2 limit = FindLimit();
    return interactable && (sideways ? horizontal && limit.x > 0 : vertical && limit.y > 0);
}
