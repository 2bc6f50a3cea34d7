#include "devtools/play/person.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "engine/interface/controls.h"
#include "engine/interface/label.h"
#include "engine/interface/touch.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float patience = 2;   // seconds to wait for a control
constexpr float glance = 0.4f;  // seconds to wait after a press, while windows open and close
constexpr int mostStepsBack = 12, mostQuickPresses = 30, framesBetweenQuickPresses = 3;
constexpr int finger = 0;

const RegisteredWayBack waysBack[] = {RegisteredWayBack("Close"), RegisteredWayBack("Back"),
                                      RegisteredWayBack("OK"), RegisteredWayBack("Cancel")};

struct Deed : Tracked {
    std::string fault;
};
Deed* currentDeed = nullptr;
std::optional<Vec2> fingerPlace;  // empty while the finger is lifted

Routine GiveUp(std::string why) {
    currentDeed->fault = std::move(why);
    StopRoutines(*currentDeed);
    co_await Frames(1);
}

Routine WaitAtMost(std::function<bool()> condition, float seconds) {
    const double end = Now().realTime + seconds;
    while (!condition() && Now().realTime < end) co_await Frames(2);
}

std::string WithoutMarkUp(std::string text) {
    for (std::size_t open = 0; (open = text.find('<', open)) != std::string::npos;) {
        const std::size_t close = text.find('>', open);
        if (close == std::string::npos) break;
        text.erase(open, close - open + 1);
    }
    return text;
}

void CollectTexts(const Object& object, Words& texts) {
    if (!object.IsActive()) return;
    if (const Label* label = object.Get<Label>(); label && !label->text.empty()) {
        texts.push_back(WithoutMarkUp(label->text));
    }
    for (const Object* child : object.GetChildren()) CollectTexts(*child, texts);
}

// Returns the path of a control that leads back, or an empty text.
std::string FindWayBack() {
    const std::vector<Control> controls = ListControls();
    for (const RegisteredWayBack* way : ListShares<RegisteredWayBack>()) {
        const auto mayBeIt = [way](const Control& control) { return way->name.ends_with(control.Name()); };
        if (std::ranges::any_of(controls, mayBeIt) && CanPress(way->name)) return way->name;
    }
    if (!IsAnyTabOpen()) return {};
    for (const MainButtonSO* tab : ListMainButtons(MainSide::Foot)) {
        const std::string path = "Tabs/" + tab->ID;
        if (IsScreenOpen(tab->screen) && CanPress(path)) return path;
    }
    return {};
}

}  // namespace

// --- Eyes ---

bool Sees(std::string_view path) { return FindShown(path) != nullptr; }

bool CanPress(std::string_view path) { return FindObstacle(path).empty(); }

std::string ReadText(std::string_view path) {
    Words texts;
    if (const Object* object = FindShown(path)) CollectTexts(*object, texts);
    return fmt::format("{}", fmt::join(texts, " "));
}

// --- Controls ---

Routine Press(std::string path) {
    co_await WaitAtMost([&path] { return CanPress(path); }, patience);
    if (std::string fault = PressControl(path); !fault.empty()) co_await GiveUp(fault);
    co_await RealSeconds(glance);
}

Routine PressIfThere(std::string path) {
    if (CanPress(path)) co_await Press(path);
}

Routine PressWhileThere(std::string (*findButton)()) {
    for (int press = 0; press < mostQuickPresses; ++press) {
        const std::string button = findButton();
        if (button.empty() || !PressControl(button).empty()) break;
        co_await Frames(framesBetweenQuickPresses);
    }
}

Routine WaitFor(std::function<bool()> condition, float longestSeconds) {
    co_await WaitAtMost(condition, longestSeconds);
    if (!condition()) co_await GiveUp(fmt::format("nothing happened for {} s", longestSeconds));
}

Routine GoBack() {
    if (Sees("Tooltip background")) co_await Tap({});  // a tooltip catches the next tap, wherever that is
    for (int step = 0; step < mostStepsBack; ++step) {
        const std::string way = FindWayBack();
        if (way.empty()) break;
        co_await Press(way);
    }
}

Routine FireSkillIfReady(int slot) { return PressIfThere(fmt::format("Skill bar/Slot {}/Skill", slot)); }

// --- The finger ---

void PutFinger(Vec2 point) {
    SendTouch(finger, fingerPlace ? TouchPhase::Moved : TouchPhase::Down, point);
    fingerPlace = point;
}

void LiftFinger(TouchPhase end) {
    if (fingerPlace) SendTouch(finger, end, *fingerPlace);
    fingerPlace.reset();
}

Routine Tap(Vec2 point) { return Hold(point, 0); }

Routine DoubleTap(Vec2 point) {
    co_await Tap(point);
    co_await Tap(point);
}

Routine Hold(Vec2 point, float seconds) { return Drag(point, point, seconds); }

Routine Drag(Vec2 from, Vec2 to, float seconds) {
    PutFinger(from);
    const double start = Now().realTime;
    for (float part = 0; part < 1;) {
        co_await Frames(1);
        part = seconds > 0 ? std::min(1.0f, static_cast<float>(Now().realTime - start) / seconds) : 1;
        if (from != to) PutFinger(from + (to - from) * part);
    }
    if (from != to) co_await Frames(1);
    LiftFinger();
    co_await Frames(1);
}

std::string Perform(Routine routine, double longestSeconds) {
    Deed deed;
    Deed* const outer = std::exchange(currentDeed, &deed);
    const RoutineHandle running = StartRoutine(deed, std::move(routine));
    const std::string fault = PlayFor(longestSeconds, [&] { return !running.IsRunning(); });
    StopRoutines(deed);
    currentDeed = outer;
    if (!outer) LiftFinger();
    return fault.empty() ? deed.fault : fault;
}

std::string PerformOften(const std::string& times, Routine (*makeDeed)(int time)) {
    const std::optional<double> count = ReadNumber(times);
    if (!count) return "not a number: " + times;
    for (int time = 0; time < *count; ++time) {
        if (std::string fault = Perform(makeDeed(time)); !fault.empty()) return fault;
    }
    return {};
}
