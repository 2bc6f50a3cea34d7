#include "engine/interface/touch.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <ranges>
#include <string>
#include <utility>

#include "engine/clock.h"
#include "engine/interface/canvas.h"
#include "engine/interface/view_container.h"

namespace {

constexpr float dragDistance = 16;     // units that a finger may tremble before it counts as dragging
constexpr float driftDistance = 100;   // the same for a control that keeps its finger
constexpr float flightDistance = 100;  // units that a control may move under a tap
constexpr float doubleTapSeconds = 0.35f, doubleTapDistance = 40;

struct Finger {
    int id = 0;
    Vec2 start, position;
    Vec2 rest;  // where a drag begins: up to here, the control has kept the finger
    Ref<Touchable> held;
    Ref<Touchable> over;  // what is under the finger; if this is `held`, lifting the finger is a tap
    Vec2 grip;            // where the finger came down, measured from the middle of `held`
    bool dragged = false;
};

struct RecentTap {
    std::string control;  // its name, because a list may have rebuilt its rows
    Vec2 position;
    double time = 0;
};

std::vector<RecentTap> recentTaps;  // more than the last one, because two thumbs may drum in turn
std::vector<Touch> waiting;
std::vector<Touch> touches;
std::vector<Finger> fingers;

bool TakesTouch(const Object& object, Vec2 point) {
    bool takes = false;
    object.VisitOwnComponents([&](Component& component) {
        if (!component.IsEnabled()) return;
        if (const auto* drawable = component.As<Drawable>()) {
            takes |= drawable->ReceivesTouchAt(point);
        }
        if (const auto* touchable = component.As<Touchable>()) {
            takes |= touchable->ReceivesTouches();
        }
    });
    return takes;
}

bool IsHit(const Shown& shown, Vec2 point) {
    return shown.blocksTouches && shown.IsAt(point) && TakesTouch(*shown.object, point);
}

// Returns null if nothing is there.
const Shown* FindFrontmost(const std::vector<Shown>& shown, Vec2 point) {
    for (const Shown& hit : std::views::reverse(shown)) {
        if (IsHit(hit, point)) return &hit;
    }
    return nullptr;
}

// A closing window takes no more taps: they might buy something twice, or open something that belongs to the
// window.
bool IsClosing(const Object& touched) {
    for (const Object* object = &touched; object; object = object->GetParent()) {
        const auto* view = object->Get<ViewContainer>();
        if (view && view->GetState() == ViewContainer::State::Hiding) return true;
    }
    return false;
}

// Returns the list around the control that wants to take over its finger, or null.
Touchable* FindTaker(const Touchable& control, const std::function<bool(Touchable&)>& wantsFinger) {
    for (const Object* object = control.GetObject().GetParent(); object; object = object->GetParent()) {
        Touchable* outer = object->Get<Touchable>();
        if (outer && outer->IsActive() && wantsFinger(*outer)) return outer;
    }
    return nullptr;
}

// Returns the control that handles a touch on this object: the object itself or one that it is part of. A
// greyed-out button leaves the finger to the list around it.
Touchable* FindTouchable(const Shown* hit) {
    if (!hit || !hit->interactable || IsClosing(*hit->object)) return nullptr;
    for (const Object* object = hit->object; object; object = object->GetParent()) {
        Touchable* touchable = object->Get<Touchable>();
        if (!touchable || !touchable->IsEnabled() || !touchable->ReceivesTouches()) continue;
        return touchable->interactable ? touchable : FindTaker(*touchable, &Touchable::IsList);
    }
    return nullptr;
}

std::string NameWithScreen(const Touchable& control) {
    const Object* screen = &control.GetObject();
    while (screen->GetParent()) screen = screen->GetParent();
    return screen->name + "/" + control.GetObject().name;
}

// The second half of a double tap is meant for the control that took the first, not for one that has appeared
// under the finger since then: a video button behind a window's close button, or REMOVE in place of EQUIP.
bool IsStrayTap(const Touchable& touched, Vec2 position) {
    std::erase_if(recentTaps,
                  [](const RecentTap& tap) { return Now().realTime - tap.time >= doubleTapSeconds; });
    const auto lastHere = std::find_if(recentTaps.rbegin(), recentTaps.rend(), [&](const RecentTap& tap) {
        return (position - tap.position).Length() < doubleTapDistance;
    });
    return lastHere != recentTaps.rend() && NameWithScreen(touched) != lastHere->control;
}

void RememberTap(const Finger& finger) {
    if (!finger.held->IsList())
        recentTaps.push_back({NameWithScreen(*finger.held), finger.position, Now().realTime});
}

void Seize(Finger& finger, Touchable& control) {
    const std::vector<Shown> shown = ListShown();
    const auto own = std::ranges::find(shown, &control.GetObject(), &Shown::object);
    if (own == shown.end()) return;  // another finger has just closed it
    // A quick finger may already have left the list that takes over the touch, so use the point where the
    // touch began.
    finger.grip = own->toScreen.Inverse() * finger.start;
    finger.held = finger.over = control;
    control.FingerEntered(finger.id);
    if (finger.held) finger.held->FingerDown(finger.id, finger.position);
}

// Ends the touch without a tap. `FingerLeft` is called before `FingerUp`, so that the control does not take
// this for a lifted finger.
void LetGo(Finger& finger) {
    const Ref<Touchable> held = std::exchange(finger.held, {}), over = std::exchange(finger.over, {});
    if (over) over->FingerLeft(finger.id);
    if (held) held->FingerUp(finger.id, finger.position);
}

// Returns where on the screen the touched spot of the control is now, because the control may have moved
// since the finger came down. Returns nothing if the control no longer reacts, or is covered there. The
// finger itself may have slid off: a held button stays held.
std::optional<Vec2> FindGrip(const Finger& finger, const std::vector<Shown>& shown) {
    const Touchable& held = *finger.held;
    const auto own = std::ranges::find(shown, &held.GetObject(), &Shown::object);
    if (own == shown.end() || !own->interactable || !held.interactable || !held.IsEnabled()) return {};
    const Vec2 grip = own->toScreen * finger.grip;
    const Shown* front = FindFrontmost(shown, grip);
    if (!front || !front->object->LiesIn(*own->object) || IsClosing(*own->object)) return {};
    return grip;
}

// Checks what is under the finger, which can change even while the finger rests. A tap still counts if the
// control flies on under the finger, as a chest does.
void LookAgain(Finger& finger) {
    if (!finger.held) return;
    const std::vector<Shown> shown = ListShown();
    const std::optional<Vec2> grip = FindGrip(finger, shown);
    if (!grip) {
        RememberTap(finger);  // its next tap is not meant for what has covered the control
        return LetGo(finger);
    }
    const bool isCaught = !finger.dragged && (*grip - finger.start).Length() < flightDistance;
    const Ref<Touchable> over = isCaught ? finger.held : FindTouchable(FindFrontmost(shown, finger.position));
    if (over == finger.over) return;
    if (finger.over) finger.over->FingerLeft(finger.id);
    finger.over = over;
    if (finger.over) finger.over->FingerEntered(finger.id);
}

// Returns whether the finger came down on the interface.
bool PutDown(Finger& finger) {
    const std::vector<Shown> shown = ListShown();
    const Shown* front = FindFrontmost(shown, finger.position);
    Touchable* touched = FindTouchable(front);
    // A stray tap presses nothing, but the player may be about to drag the list.
    if (touched && !touched->IsList() && IsStrayTap(*touched, finger.position))
        touched = FindTaker(*touched, &Touchable::IsList);
    // On a moving list, the finger stops the list instead of pressing what slides by.
    if (Touchable* taker = touched ? FindTaker(*touched, &Touchable::CatchesFinger) : nullptr)
        touched = taker;
    if (touched) Seize(finger, *touched);
    return front != nullptr;
}

void Move(Finger& finger, Vec2 position) {
    const Vec2 last = std::exchange(finger.position, position);
    if (!finger.held) return;
    const bool isKept = finger.held->keepsFinger;
    const Vec2 from = isKept ? finger.start : finger.rest, movement = position - from;
    const float drift = isKept ? driftDistance : dragDistance;
    if (isKept) finger.rest = position;
    // A thumb that rolled sideways on a held button may still scroll later.
    if ((!finger.dragged || isKept) && movement.Length() > drift) {
        finger.dragged = true;
        const auto takesOver = [&](Touchable& outer) { return outer.TakesOver(movement); };
        if (Touchable* taker = FindTaker(*finger.held, takesOver)) {
            LetGo(finger);
            // The list follows from where the drag began to count: a flick may be over after this event. If
            // the control kept the finger until now, the list follows from here, and does not jump.
            finger.position =
                (last - from).Length() > drift ? last : from + movement * (drift / movement.Length());
            Seize(finger, *taker);
            finger.position = position;
        }
    }
    if (finger.held) finger.held->FingerDragged(finger.id, position);
}

void Lift(Finger& finger) {
    LookAgain(finger);
    const bool taps = finger.held && finger.held == finger.over;
    if (finger.held) finger.held->FingerUp(finger.id, finger.position);
    if (taps && finger.held) {
        RememberTap(finger);
        finger.held->Tapped();
    }
    if (finger.over) finger.over->FingerLeft(finger.id);
}

void Handle(Touch& touch) {
    if (touch.phase == TouchPhase::Down) {
        fingers.push_back({touch.finger, touch.position, touch.position, touch.position});
        touch.onInterface = PutDown(fingers.back());
        return;
    }
    const auto finger = std::ranges::find(fingers, touch.finger, &Finger::id);
    if (touch.position != finger->position) Move(*finger, touch.position);
    if (!touch.HasEnded()) return;
    touch.phase == TouchPhase::Up ? Lift(*finger) : LetGo(*finger);
    fingers.erase(finger);
}

}  // namespace

void SendTouch(int finger, TouchPhase phase, Vec2 position) {
    const auto last = std::ranges::find(waiting.rbegin(), waiting.rend(), finger, &Touch::finger);
    if (last != waiting.rend() && last->phase == TouchPhase::Moved && phase == TouchPhase::Moved) {
        last->position = position;
    } else {
        waiting.push_back({finger, position, phase});
    }
}

void SendTap(Vec2 position) {
    constexpr int scriptFinger = 100;
    recentTaps.clear();  // a tap from a script is meant for its target, however soon it comes
    SendTouch(scriptFinger, TouchPhase::Down, position);
    SendTouch(scriptFinger, TouchPhase::Up, position);
}

const std::vector<Touch>& GetTouches() { return touches; }

std::vector<Object*> FindObjectsAt(Vec2 point) {
    std::vector<Object*> found;
    for (const Shown& shown : ListShown()) {
        if (IsHit(shown, point)) found.push_back(shown.object);
    }
    std::ranges::reverse(found);
    return found;
}

void HandleTouches() {
    std::erase_if(touches, [](const Touch& touch) { return touch.HasEnded(); });
    for (Touch& touch : touches) touch.phase = TouchPhase::Still;

    // Only one event of each finger is handled per frame; the others wait. Movements do not count: otherwise,
    // fast taps would take three frames each, and fall further and further behind.
    std::vector<int> handled;
    std::vector<Touch> later;
    for (const Touch& news : std::exchange(waiting, {})) {
        if (std::ranges::find(handled, news.finger) != handled.end()) {
            later.push_back(news);
            continue;
        }
        auto touch = std::ranges::find(touches, news.finger, &Touch::finger);
        const bool isNew = touch == touches.end();
        if (news.phase != TouchPhase::Moved) handled.push_back(news.finger);
        if (isNew != (news.phase == TouchPhase::Down)) continue;
        if (isNew) {
            touches.push_back(news);
            touch = std::prev(touches.end());
        } else {
            if (news.phase != TouchPhase::Lost) touch->position = news.position;
            touch->phase = news.phase;
        }
        Handle(*touch);
    }
    waiting.insert(waiting.begin(), later.begin(), later.end());
    for (Finger& finger : fingers) LookAgain(finger);
}
