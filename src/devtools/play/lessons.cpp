#include "records/onboarding/lessons.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/content.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "onboarding/lessons/landing_gameplay_limiter_action.h"
#include "records/player/player.h"
#include "startup/scenes/game_modes.h"

namespace {

constexpr double longestLesson = 120;

FunelManager* FindRunner() { return Singleton<FunelManager>::get(); }

std::vector<FunelUnitSO*> ListLessons() {
    std::vector<FunelUnitSO*> lessons = AllAssets<FunelUnitSO>();
    std::erase_if(lessons, [](const FunelUnitSO* lesson) { return !RegisteredLessons::HasScript(*lesson); });
    return lessons;
}

bool PassAllLessons() {
    if (!GetPlayerData()) return false;
    for (const FunelUnitSO* lesson : ListLessons()) FindLessonRecord(lesson)->funelPassed = true;
    if (!FindRunner()) return true;

    // He has come to the main screen as a beginner.
    if (FunelImplementation* lesson = FindRunner()->currentFunel) lesson->Finish();
    if (IsLandingUnlocked()) return true;
    Singleton<LandingGameplayLimiterManager>::get()->CheckForLandingUnlock();
    Singleton<LandingGameplayLimiterAction>::get()->OpenGate();
    FunelManager::CloseAllPanels();
    return false;
}

// --- Following them ---

Routine FollowLesson() {
    const std::string control = FindRunner()->awaitedControl;
    co_await (control.empty() ? GoBack() : PressIfThere(control));
}

// Until the lesson has had so many taps and presses, or is over.
Routine FollowSteps(int steps) {
    const FunelUnitSO* lesson = GetLessonState().currentFunelModel;
    const int goal = FindRunner()->stepsTaken + steps;
    while (GetLessonState().currentFunelModel == lesson && FindRunner()->stepsTaken < goal) {
        co_await FollowLesson();
        co_await Frames(1);
    }
}

Routine OpenTheRoad() {
    co_await Press("Gate/Go");
    co_await RealSeconds(1);
    co_await Press("Special Ops/Enter");
    co_await WaitFor([] { return !FindRunner() && !IsChangingGameMode(); }, 30);
}

const RegisteredHabit habits[] = {
    {"lesson", RegisteredHabit::reflex, [] { return FindRunner() && IsLessonRunning(); }, FollowLesson},
    {"gate", RegisteredHabit::reflex, [] { return CanPress("Gate/Go"); }, OpenTheRoad},
};
const RegisteredReadyShare lessons("the lessons", PassAllLessons);

// --- For scripts ---

std::string ForgetLesson(const Words& words) {
    FunelUnitSO* model = FindAsset<FunelUnitSO>(words[0]);
    FunelImplementation* lesson = FindRunner() ? FindRunner()->FindLesson(model) : nullptr;
    if (!lesson) return "needs the main screen, and a lesson";
    FindLessonRecord(model)->funelPassed = lesson->started = false;
    FindRunner()->CheckFunelsToShow();
    return {};
}

std::string Follow(const Words& words) {
    const std::optional<double> steps = words.empty() ? 1000 : ReadNumber(words[0]);
    if (!steps || !FindRunner() || !IsLessonRunning()) return "needs a number, and a lesson that runs";
    if (const std::string fault = Perform(FollowSteps(static_cast<int>(*steps)), longestLesson); !fault.empty()) return fault;
    return PlayFor(longestLesson, [] { return !IsLessonRunning() || !FindRunner()->awaitedControl.empty(); });
}

std::optional<Reading> ListOpenLessons() {
    Words open;
    for (const FunelUnitSO* lesson : ListLessons()) {
        if (!HasPassed(lesson)) open.push_back(lesson->ID);
    }
    return fmt::format("{}", fmt::join(open, " "));
}

const RegisteredCommand commands[] = {
    {"teach Mine", "he has not had this lesson yet; it begins now if it is due", ForgetLesson},
    {"follow [3]", "does what the lesson asks: so many taps and presses, or all", Follow},
};

const RegisteredReading readings[] = {
    {"lesson", "the one that runs, or none",
     [] { return IsLessonRunning() ? GetLessonState().currentFunelModel->ID : "none"; }},
    {"asked", "the control that it points at", [] { return FindRunner() ? FindRunner()->awaitedControl : ""; }},
    {"untaught", "the lessons that are not passed yet", ListOpenLessons},
    {"cutshort", "how many have ended for want of a control, since the game was started",
     [] { return static_cast<double>(FunelManager::lessonsCutShort); }},
    {"gate", "of the campaign: open or closed", [] { return std::string(IsLandingUnlocked() ? "open" : "closed"); }},
};

}  // namespace
