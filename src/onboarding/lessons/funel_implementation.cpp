#include "onboarding/lessons/funel_implementation.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <optional>

#include "engine/clock.h"
#include "engine/interface/controls.h"
#include "framework/remote_config_manager.h"
#include "onboarding/lessons/funel_manager.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "platform/log.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/characters/alternative_cast.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float patience = 5;           // seconds for a control to appear, and for a press to have an effect
constexpr float popupSeconds = 2;       // how long an unexpected window may stay open
constexpr float restSeconds = 0.3f;     // the hand points at a control that has kept still this long,
constexpr float longestArrival = 1.5f;  // or that has been moving this long
constexpr float admiringSeconds = 3.5f, longestLevelUp = 5;
const Sound pointSound("lesson_point");

struct Portrait {
    const char* name;
    const std::string& (*picture)();
};
constexpr Portrait portraits[] = {
    {"CPT. SHEPPARD", ModularGrannyEnabler::GetSheppardSprite},
    {"SGT. ROGERS", ModularGrannyEnabler::GetRogersSprite},
    {"GRANDMA", ModularGrannyEnabler::GetGrannySprite},
    {"GRANDMA", ModularGrannyEnabler::GetHappyGrannySprite},
    {"GRANDGIRL", ModularGrannyEnabler::GetBabySheppardSprite},
};

auto& ListScripts() {
    static auto& scripts = *new std::map<std::string, std::function<FunelImplementation&(Object&)>>;
    return scripts;
}

Rect AreaOf(const Object& object) { return object.Get<Box>()->GetScreenArea(); }

// Returns what a touch at the control's centre would hit without the lesson, or null. Screens above the
// lesson, such as the one for a lost connection, are ignored, as they go away by themselves.
Object* FindFrontmost(const Object& control) {
    if (auto* list = control.GetInParents<ScrollView>()) list->BringIntoView(*control.Get<Box>());
    for (Object* hit : FindObjectsAt(AreaOf(control).Center())) {
        if (hit->GetInParents<Canvas>()->sortOrder < canvas_order::lesson) return hit;
    }
    return nullptr;
}

bool IsWithinReach(const Object* control) {
    const Object* front = control ? FindFrontmost(*control) : nullptr;
    const Touchable* touched = front ? front->GetInParents<Touchable>() : nullptr;
    return touched && &touched->GetObject() == control && touched->interactable;
}

void CloseWindowOver(const Object& control) {
    const std::vector<ISimplePanel*> windows = ListOpenWindows();
    if (IsAnyWindowOpen() && windows.back() != control.GetInParents<ISimplePanel>())
        windows.back()->HidePanel();
}

}  // namespace

RegisteredLessons::RegisteredLessons(const std::string& id,
                                     std::function<FunelImplementation&(Object&)> add) {
    if (!ListScripts().insert_or_assign(id, std::move(add)).second)
        LogError("two scripts are for the lesson " + id);
}

bool RegisteredLessons::HasScript(const FunelUnitSO& model) { return ListScripts().contains(model.ID); }

FunelImplementation* RegisteredLessons::AddScript(Object& object, FunelUnitSO& model) {
    const auto script = ListScripts().find(model.ID);
    if (script == ListScripts().end()) return nullptr;
    FunelImplementation& lesson = script->second(object);
    lesson.funelModelReference = &model;
    return &lesson;
}

FunelManager& FunelImplementation::Runner() { return *Singleton<FunelManager>::get(); }

void TopUp(const ResourceAmount& needed) {
    const int missing = needed.amountInteger - GetOwned(needed.GetModel()).amountInteger;
    if (missing > 0) AddResource({needed.GetModel(), missing});
}

// --- From start to end ---

bool FunelImplementation::IsDue() const {
    const FunelUnitSO& model = *funelModelReference;
    const FunelUnitInstance* record = FindLessonRecord(&model);
    const auto isOn = [](const std::string& name) { return RemoteConfigManager::GetValue(name).AsBool(); };
    return record && !record->funelPassed && !started && FeatureLock{model.unlockRequisites}.IsReached() &&
           (!model.previousLesson || HasPassed(model.previousLesson)) &&
           std::ranges::all_of(model.remoteSwitches, isOn) && MeetConditions();
}

void FunelImplementation::StartFunel() {
    if (!std::exchange(started, true)) StartRoutine(Run());
}

Routine FunelImplementation::Run() {
    // An event may have started this lesson. Let its other listeners finish first.
    Runner().HoldScreenOnly();
    co_await Frames(1);
    co_await AdmireCards();  // the player may have summoned unasked, and so completed the mission
    co_await FunelSequence();
    Finish();
}

Routine FunelImplementation::GiveUp(std::string why) {
    LogWarning(fmt::format("The lesson {} ends early: {}", funelModelReference->ID, why));
    ++FunelManager::lessonsCutShort;
    Finish();
    co_await Frames(1);
}

void FunelImplementation::Finish() {
    StopAllRoutines();
    OnFunelFinished.Raise(funelModelReference);
    Finished();
}

// --- Talking ---

Routine FunelImplementation::Say(Speaker speaker, std::string line, std::string grannyLine) {
    BeginLine(speaker, line, grannyLine);
    co_await WaitForTap();
}

Routine FunelImplementation::SayAbout(std::string path, Speaker speaker, std::string line,
                                      std::string grannyLine) {
    BeginLineAbout(path, speaker, line, grannyLine);
    co_await WaitForTap();
}

Object* FunelImplementation::BeginLineAbout(const std::string& path, Speaker speaker, const std::string& line,
                                            const std::string& grannyLine) {
    BeginLine(speaker, line, grannyLine);
    Object* subject = FindShown(path);
    if (subject) Runner().dialogue->KeepClearOf(AreaOf(*subject));
    return subject;
}

void FunelImplementation::BeginLine(Speaker speaker, const std::string& line, const std::string& grannyLine) {
    const Portrait& portrait = portraits[static_cast<int>(speaker)];
    const bool isGrannys = ModularGrannyEnabler::GetGrannyStatus() && !grannyLine.empty();
    Runner().HoldScreen();
    FunelUIController& dialogue = *Runner().dialogue;
    dialogue.KeepClearOf({});
    dialogue.SetText(isGrannys ? grannyLine : line, portrait.picture(), portrait.name);
    dialogue.HideHelper();
    dialogue.AppearFunelUI();
}

Routine FunelImplementation::WaitForTap(float deafSeconds) {
    co_await Seconds(deafSeconds);
    Runner().dialogue->ShowHelper();
    Runner().awaitedControl = "Dialogue/Next";
    co_await Runner().dialogue->WaitForTap();
    Runner().dialogue->DisappearFunelUI();
    Runner().HoldScreen();
    ++Runner().stepsTaken;
}

// --- Pointing ---

Routine FunelImplementation::Press(std::string path) {
    return PressUntil(std::move(path), [this, before = presses] { return presses > before; });
}

Routine FunelImplementation::Open(std::string path, std::string window) {
    return PressUntil(std::move(path), [window] { return IsScreenOpen(window); });
}

Routine FunelImplementation::Close(std::string path, std::string window) {
    return PressUntil(std::move(path), [window] { return !IsScreenOpen(window); });
}

Routine FunelImplementation::PressUntil(std::string path, std::function<bool()> isDone) {
    if (isDone()) co_return;
    Runner().HoldScreen();
    while (!isDone()) {
        co_await WaitForControl(path, isDone);
        if (!isDone()) co_await Ask(path, isDone);
    }
    ++Runner().stepsTaken;
}

Routine FunelImplementation::WaitForControl(std::string path, const std::function<bool()>& isDone) {
    const double start = Now().gameTime;
    for (double clearedAt = start; !isDone(); co_await Frames(1)) {
        const double now = Now().gameTime;
        const Object* control = FindControl(path);
        if (IsWithinReach(control)) break;
        if (now > start + patience) {
            co_await GiveUp(fmt::format("\"{}\" cannot be reached", path));
        } else if (control && now > clearedAt + popupSeconds) {
            CloseWindowOver(*control);
            clearedAt = now;
        }
    }
}

// Waits until the player's press has worked, or the control is out of reach again. A press counts right away,
// but the screen turns dark and the hand appears only once the control stands still. This way, the player
// sees what his last press has opened.
Routine FunelImplementation::Ask(std::string path, const std::function<bool()>& isDone) {
    Object& control = *FindControl(path);
    const bool isAskedAgain = lastControl.Get() == &control;
    lastControl = control;
    Runner().HoldScreen(&control);

    struct Listener : Tracked {
        std::optional<double> pressedAt;
        bool isOldPress = false;  // the finger has been down since the previous request
    } listener;
    Button* button = control.Get<Button>();
    listener.isOldPress = button && button->IsHeld();
    Event<>& onClick = button ? button->OnClick : control.Get<Toggle>()->OnClick;
    onClick.Add(listener, [this, &listener] {
        if (listener.isOldPress) return;
        ++presses;
        if (!listener.pressedAt) listener.pressedAt = Now().gameTime;
    });

    const double start = Now().gameTime;
    double movedAt = start;
    for (Vec2 place; !isDone() && IsWithinReach(lastControl.Get()); co_await Frames(1)) {
        const double now = Now().gameTime;
        if (button) listener.isOldPress &= button->IsHeld();
        if (listener.pressedAt && now > *listener.pressedAt + patience)
            co_await GiveUp(fmt::format("\"{}\" leads nowhere", path));
        if (!Runner().awaitedControl.empty()) continue;
        const Vec2 before = std::exchange(place, AreaOf(control).Center());
        if ((place - before).Length() > 1) movedAt = now;
        if (!isAskedAgain && now <= movedAt + restSeconds && now <= start + longestArrival) continue;
        if (!isAskedAgain) PlayOneShotUI(pointSound);
        Runner().SetFunelMode(control, Highlight::Gap::Touchable);
        Runner().awaitedControl = path;
    }
    Runner().HoldScreen();
}

// --- Watching ---

Routine FunelImplementation::LeaveTo(std::string window, float longestSeconds) {
    const auto isClosed = [&window] { return !IsScreenOpen(window); };
    if (isClosed()) co_return;
    Runner().HoldFightOnly();
    co_await WaitAtMost(longestSeconds, isClosed);
    Runner().HoldScreen();
    if (isClosed()) ++Runner().stepsTaken;
}

Routine FunelImplementation::AdmireCards() {
    if (!IsScreenOpen("Results")) co_return;
    // AUTO-SUMMON replaces CLOSE by STOP. The player must be able to press it, even if he began AUTO-SUMMON
    // just when the lesson asked him to close the window.
    do {
        co_await LeaveTo("Results", admiringSeconds);
        co_await PressUntil("Results/Close", [] { return !FindShown("Results/Close"); });
    } while (IsScreenOpen("Results"));
    co_await Seconds(0.75f);
    co_await WaitAtMost(longestLevelUp, [] { return !IsScreenOpen("Level up"); });
}

Routine FunelImplementation::Show(std::string path, float seconds) {
    Object* subject = FindShown(path);
    if (!subject) co_return;
    PlayOneShotUI(pointSound);
    Runner().SetFunelMode(*subject, Highlight::Gap::OnlySeen);
    co_await Seconds(seconds);
    Runner().HoldScreen();
}

Routine FunelImplementation::Pause(float seconds) {
    Runner().HoldScreen();
    co_await Seconds(seconds);
}

Routine FunelImplementation::WaitAtMost(float seconds, std::function<bool()> condition) {
    for (const double end = Now().gameTime + seconds; !condition() && Now().gameTime < end;)
        co_await Frames(1);
}
