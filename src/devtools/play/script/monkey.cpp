// A monkey that touches the screen at random, to find faults that no sensible person would find.
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>
#include <random>
#include <set>

#include "devtools/play/person.h"
#include "devtools/play/script/conditions.h"
#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "engine/interface/button.h"
#include "engine/interface/controls.h"
#include "engine/interface/touch.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"

namespace {

constexpr float shareOnControls = 0.85f;
constexpr int controlsToChooseFrom = 3;
constexpr int touchesBetweenAudits = 10;
constexpr float shareOfLostFingers = 0.3f;
constexpr float longestHold = 1.5f, longestDrag = 0.6f, longestPause = 0.6f;  // seconds

constexpr char taboo[] = "Hold to delete";  // holding this deletes the account

std::mt19937 dice;                   // leaves the game's own random numbers alone
std::map<std::string, int> touches;  // by the control's name
std::set<std::string> placesVisited;

float Roll() { return static_cast<float>(dice() % 10000) / 10000; }

Vec2 PickAnyPoint() { return {Roll() * GetScreenSize().x, Roll() * GetScreenSize().y}; }

// Returns the control that a finger would touch there, or null.
const Object* FindControlAt(Vec2 point) {
    const std::vector<Object*> hits = FindObjectsAt(point);
    const Touchable* touched = hits.empty() ? nullptr : hits.front()->GetInParents<Touchable>();
    return touched ? &touched->GetObject() : nullptr;
}

// Chooses the least touched of a few controls. Otherwise, the monkey would rarely get three windows deep.
Vec2 PickPoint() {
    std::vector<Control> controls = Roll() < shareOnControls ? ListControls() : std::vector<Control>();
    std::optional<Control> chosen;
    for (int found = 0; found < controlsToChooseFrom && !controls.empty();) {
        const auto control = controls.begin() + dice() % controls.size();
        if (FindControlAt(control->area.Center()) == control->object) {
            ++found;
            if (!chosen || touches[control->object->name] < touches[chosen->object->name]) chosen = *control;
        }
        controls.erase(control);
    }
    if (!chosen) return PickAnyPoint();
    ++touches[chosen->object->name];
    return chosen->area.Center();
}

void NotePlaces() {
    for (const Scene* scene : GetLoadedScenes()) placesVisited.insert(scene->name);
    for (const auto& screen : ListOpenScreens()) placesVisited.emplace(screen);
}

Routine TouchOnce() {
    const Vec2 point = PickPoint();
    const Object* control = FindControlAt(point);
    if (control && control->name == taboo) co_return;
    const float kind = Roll();
    if (kind < 0.7f) {
        co_await Tap(point);
    } else if (kind < 0.8f) {
        co_await DoubleTap(point);
    } else if (kind < 0.88f) {
        co_await Hold(point, Roll() * longestHold);
    } else {
        co_await Drag(point, PickAnyPoint(), Roll() * longestDrag);
    }
}

// Besides the finger that taps, the monkey has two more, which come down, rest and slide.
std::optional<Vec2> otherFingers[2];

void LiftOtherFinger(int number) {
    std::optional<Vec2>& place = otherFingers[number];
    const TouchPhase end = Roll() < shareOfLostFingers ? TouchPhase::Lost : TouchPhase::Up;
    if (place) SendTouch(number + 1, end, *place);
    place.reset();
}

void StirOtherFinger(int number) {
    std::optional<Vec2>& place = otherFingers[number];
    const float kind = Roll();
    if (kind < 0.6f) return;
    if (place && kind < 0.8f) return LiftOtherFinger(number);
    const Vec2 point = place ? PickAnyPoint() : PickPoint();
    const Object* control = FindControlAt(point);
    if (!place && control && control->name == taboo) return;
    SendTouch(number + 1, place ? TouchPhase::Moved : TouchPhase::Down, point);
    place = point;
}

// Lifts the two other fingers, and looks for buttons that still count as held. They would buy for ever.
std::string LookForHeldButtons() {
    for (int number = 0; number < std::ssize(otherFingers); ++number) LiftOtherFinger(number);
    std::string fault = PlayFor(1, [] { return GetTouches().empty(); });
    for (const Button* button : FindAll<Button>()) {
        if (button->IsHeld()) fault = button->GetObject().name + " is held, but no finger is on it";
    }
    return fault;
}

std::string PlayLikeAMonkey(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]), seed = ReadNumber(words[1]);
    if (!seconds || !seed || *seed < 0) return "say for how long, and a seed";
    dice.seed(static_cast<std::uint32_t>(*seed));
    const double end = Now().realTime + *seconds;
    for (int touch = 1; Now().realTime < end; ++touch) {
        for (int number = 0; number < std::ssize(otherFingers); ++number) StirOtherFinger(number);
        Perform(TouchOnce());
        NotePlaces();
        if (touch % touchesBetweenAudits == 0) {
            const std::string absurd = WriteReading(*ReadGame({"absurd"}));
            if (!absurd.empty()) return "the player has " + absurd;
            if (const std::string fault = LookForHeldButtons(); !fault.empty()) return fault;
        }
        if (const std::string fault = PlayFor(0.01f + Roll() * Roll() * longestPause); !fault.empty())
            return fault;
    }
    return LookForHeldButtons();
}

const RegisteredCommand monkey("monkey 10m 7", "taps, holds and drags at random, with this seed",
                               PlayLikeAMonkey);
const RegisteredReading visited("visited", "the scenes and windows that the monkey has seen since the start",
                                [] { return fmt::format("{}", fmt::join(placesVisited, " , ")); });

}  // namespace
