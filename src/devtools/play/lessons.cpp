#include "records/onboarding/lessons.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/script/play_script.h"
#include "devtools/play/shares.h"
#include "engine/content/content.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/characters/alternative_cast.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"

namespace {

constexpr double longestLesson = 120;
constexpr double allSteps = 1000;      // more than any lesson has
constexpr double goldOfOpening = 120;  // from the first two levels of Special Ops

FunelManager* FindRunner() { return Singleton<FunelManager>::get(); }

std::vector<FunelUnitSO*> ListLessons() {
    std::vector<FunelUnitSO*> lessons = AllAssets<FunelUnitSO>();
    std::erase_if(lessons, [](const FunelUnitSO* lesson) { return !RegisteredLessons::HasScript(*lesson); });
    return lessons;
}

// --- Following a lesson ---

Routine FollowLesson() {
    const std::string control = FindRunner()->awaitedControl;
    co_await (control.empty() ? GoBack() : PressIfThere(control));
}

// Follows the lesson for this many taps and presses, until it waits for the next one or is over.
Routine FollowSteps(int steps) {
    const FunelUnitSO* lesson = GetLessonState().currentFunelModel;
    const int goal = FindRunner()->stepsTaken + steps;
    const auto isAsked = [] { return !FindRunner()->awaitedControl.empty(); };
    while (GetLessonState().currentFunelModel == lesson && (FindRunner()->stepsTaken < goal || !isAsked())) {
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
    {"gate", 1, [] { return CanPress("Gate/Go"); }, OpenTheRoad},
};
const RegisteredReadyShare lessons("the lessons", [] {
    SkipAllLessons();
    return GetPlayerData() != nullptr;
});

// --- For scripts ---

std::string ForgetLesson(const Words& words) {
    FunelUnitSO* model = FindAsset<FunelUnitSO>(words[0]);
    FunelImplementation* lesson = FindRunner() ? FindRunner()->FindLesson(model) : nullptr;
    if (!lesson) return "needs the main screen, and a lesson";
    FindLessonRecord(model)->funelPassed = lesson->started = false;
    ForceSaveAll();
    FindRunner()->CheckFunelsToShow();
    return {};
}

std::string BecomeBeginner(const Words& words) {
    const std::optional<double> levelsWon = ReadNumber(words[0]);
    if (!levelsWon || *levelsWon > 2 || !GetPlayerData()) return "needs a player, and 0, 1 or 2";
    for (const FunelUnitSO* lesson : ListLessons()) FindLessonRecord(lesson)->funelPassed = false;
    for (const auto& quest : GetPlayerData()->questConfiguration.instances) quest->Reset();
    for (int level = 0; level < *levelsWon; ++level) {
        GetSpecialOpsMap()->MapZonesInstances.front()->ZoneLevelsInstances[level]->isCompleted = true;
        FindLessonRecord(FindAsset<FunelUnitSO>("SpecialOps"))->funelPassed = true;
    }
    return {};
}

// Gives the player what he would have after the opening lessons. `ready` skips them, and leaves him with only
// the pistol. No real player meets the first boss like that.
std::string GiveSpoilsOfOpening(const Words&) {
    if (!GetPlayerData()) return "there is no player yet";
    GetPlayerData()->AddCard(FindShopSection("gear")->Summon(SummonKind::Big));
    OnRecalculateTotalPower().Raise();
    AddResource({kinds::gold, Big(goldOfOpening)});
    const std::string fault = RunCommand({"habit", "gear"});
    return fault.empty() ? Perform(GoBack()) : fault;
}

std::string UseAlternativeCast(const Words&) {
    Shared<ModularGrannySO>().isGrannyMode = true;
    return {};
}

std::string Follow(const Words& words) {
    const std::optional<double> steps = words.empty() ? allSteps : ReadNumber(words[0]);
    if (!steps || !FindRunner() || !IsLessonRunning()) return "needs a number, and a lesson that runs";
    return Perform(FollowSteps(static_cast<int>(*steps)), longestLesson);
}

std::optional<Reading> ListOpenLessons() {
    Words open;
    for (const FunelUnitSO* lesson : ListLessons()) {
        if (!HasPassed(lesson)) open.push_back(lesson->ID);
    }
    return fmt::format("{}", fmt::join(open, " "));
}

const RegisteredCommand commands[] = {
    {"teach Mine", "makes this lesson new again; it begins now if it is due", ForgetLesson},
    {"beginner 1",
     "makes the player new to the main screen from the next start, with this many Special Ops levels won",
     BecomeBeginner},
    {"spoils", "gives what the opening lessons bring: 35 cards of gear, the best gun in hand, a little gold",
     GiveSpoilsOfOpening},
    {"granny", "shows the alternative cast until the next start; must be the first command",
     UseAlternativeCast},
    {"follow [3]", "does what the lesson asks, for this many steps or to its end", Follow},
};

const RegisteredReading readings[] = {
    {"lesson", "the running lesson, or none",
     [] { return IsLessonRunning() ? GetLessonState().currentFunelModel->ID : "none"; }},
    {"asked", "the control that the lesson points at",
     [] { return FindRunner() ? FindRunner()->awaitedControl : ""; }},
    {"untaught", "the lessons that the player has not finished yet", ListOpenLessons},
    {"cutshort", "how many lessons since the start ended early because a control was missing",
     [] { return FunelManager::lessonsCutShort; }},
    {"gate", "the gate to the campaign: open or closed",
     [] { return std::string(IsLandingUnlocked() ? "open" : "closed"); }},
};

}  // namespace
