#include "devtools/play/script/whole_game.h"

#include <algorithm>
#include <map>

#include "devtools/play/person.h"
#include "devtools/play/script/conditions.h"
#include "devtools/play/shares.h"
#include "engine/clock.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "player/recharge_manager.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/simple_panel.h"

namespace {

constexpr double longestStart = 60, secondsToSettle = 0.5;
constexpr double secondsBetweenLooks = 0.5;
constexpr double longestWayBack = 120, longestLull = 20, longestSave = 30;
constexpr double secondsOfWonder = 30, pauseOfPlainThings = 2;

constexpr int richAmount = 50000;
constexpr IdleNumber richIdleAmount = {500, 3};

bool watchesVideos = false, hasOrdinaryThumb = false;

// While one mode replaces another, the scene is already loaded, but has no wallet yet.
bool IsInMainMode() {
    return IsSceneLoaded("MainGameplay") && !IsSceneLoaded("Loading") && Singleton<ResourcesManager>::get();
}

// --- ready ---

std::string BecomeReady() {
    double heldUpAt = Now().realTime;
    std::string heldUpBy;
    const std::string fault = PlayFor(longestStart, [&] {
        if (!IsInMainMode()) heldUpBy = "loading", heldUpAt = Now().realTime;
        for (const RegisteredReadyShare* share : ListShares<RegisteredReadyShare>()) {
            if (!share->advance()) heldUpBy = share->name, heldUpAt = Now().realTime;
        }
        return Now().realTime >= heldUpAt + secondsToSettle;
    });
    return fault.empty() ? "" : "the fight did not begin, because of " + heldUpBy + ": " + fault;
}

// --- rich ---

void FillWallet() {
    auto& wallet = *Singleton<ResourcesManager>::get();
    for (ResourceConfigurationSO* kind : AllAssets<ResourceConfigurationSO>()) {
        if (kind->resourceType == ResourceDataType::isInteger) {
            wallet.AddResource(kind, richAmount);
        } else {
            wallet.AddResource(kind, richIdleAmount);
        }
    }
}

// Sets the player's best position to the last round of the campaign, but leaves him where he fights.
void OpenCampaign() {
    GlobalLevelProgression& best = GetPlayerData()->maxGlobalLevelProgression;
    best.currentLevelDifficulty = AllAssets<GlobalLevelDifficultySO>().back();
    best.currentRound = roundsPerDifficulty;
    best.currentStage = 1;
}

std::string BecomeRich() {
    if (const std::string fault = BecomeReady(); !fault.empty()) return fault;
    OpenCampaign();
    FillWallet();
    for (const RegisteredRichShare* share : ListShares<RegisteredRichShare>()) share->give();
    RechargeManager::CheckForResourcesOverflow();
    UnlockingManager::CheckAndUpdatePlayerUnlockables();
    return BecomeReady();
}

// --- play ---

const RegisteredHabit* FindReflex() {
    for (const RegisteredHabit* habit : ListShares<RegisteredHabit>()) {
        if (habit->pauseSeconds == RegisteredHabit::reflex && habit->isWanted()) return habit;
    }
    return nullptr;
}

bool HasLessonsToCome() { return !std::ranges::all_of(AllAssets<FunelUnitSO>(), HasPassed); }

// New players leave a new thing alone for a while, because a lesson about it may be about to start.
bool Dares(const RegisteredHabit* habit) {
    static std::map<const RegisteredHabit*, double> noticedAt;
    const double noticed = noticedAt.try_emplace(habit, Now().realTime).first->second;
    return habit->pauseSeconds <= pauseOfPlainThings || Now().realTime >= noticed + secondsOfWonder ||
           !HasLessonsToCome();
}

// Among the errands that the player wants to do, chooses the one that has been due for longest.
const RegisteredHabit* ChooseErrand() {
    static std::map<const RegisteredHabit*, double> dueAt;
    const RegisteredHabit* chosen = nullptr;
    for (const RegisteredHabit* habit : ListShares<RegisteredHabit>()) {
        if (habit->pauseSeconds == RegisteredHabit::reflex || dueAt[habit] > Now().realTime) continue;
        if ((!chosen || dueAt[habit] < dueAt[chosen]) && habit->isWanted() && Dares(habit)) chosen = habit;
    }
    if (chosen) dueAt[chosen] = Now().realTime + chosen->pauseSeconds;
    return chosen;
}

bool IsAtMainFight() {
    return IsInMainMode() && ListOpenWindows().empty() && IsGameRunning() && !FindReflex();
}

// Goes back to the main fight. While that is impossible, plays on.
std::string ReturnToMainFight() {
    for (const double end = Now().realTime + longestWayBack; Now().realTime < end;) {
        Perform(GoBack(), end - Now().realTime);
        if (IsAtMainFight()) return {};
        if (const RegisteredHabit* reflex = FindReflex()) Perform(reflex->act(), end - Now().realTime);
        PlayFor(secondsBetweenLooks);
    }
    return "there is no way back to the main fight from: " + WriteReading(*ReadGame({"screen"}));
}

std::string PlayLikeAPerson(const Words& words) {
    const std::optional<double> seconds = ReadSeconds(words[0]);
    if (!seconds) return "no time: " + words[0];
    watchesVideos = hasOrdinaryThumb = false;
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i] != "videos" && words[i] != "ordinary") return "say videos, ordinary, both or nothing";
        (words[i] == "videos" ? watchesVideos : hasOrdinaryThumb) = true;
    }
    for (const double end = Now().realTime + *seconds; Now().realTime < end;) {
        if (const RegisteredHabit* reflex = FindReflex()) {
            Perform(reflex->act());
        } else {
            Perform(GoBack());
            const RegisteredHabit* errand = IsAtMainFight() ? ChooseErrand() : nullptr;
            if (errand) Perform(errand->act());
        }
        if (const std::string fault = PlayFor(secondsBetweenLooks); !fault.empty()) return fault;
    }
    return ReturnToMainFight();
}

std::string TryHabit(const Words& words) {
    const auto& habits = ListShares<RegisteredHabit>();
    const auto habit = std::ranges::find(habits, words[0], &RegisteredHabit::name);
    if (habit == habits.end()) return "there is no such habit";
    return (*habit)->isWanted() ? Perform((*habit)->act()) : "there is no reason to do this now";
}

const RegisteredCommand commands[] = {
    {"ready", "starts the game and gets through every question until the player is in the fight",
     [](const Words&) { return BecomeReady(); }},
    {"rich", "like `ready`, then unlocks every feature and gives the player some of everything",
     [](const Words&) { return BecomeRich(); }},
    {"play 30m [videos] [ordinary]",
     "plays like a sensible person, by touch only; `ordinary` steers worse in Special Ops", PlayLikeAPerson},
    {"habit upgrades", "does one of the things that `play` does; fails if it cannot be done", TryHabit},
};

}  // namespace

std::string TestPlayable() {
    if (const std::string fault = ReturnToMainFight(); !fault.empty()) return fault;
    const std::optional<Reading> state = ReadGame({"state"});
    // While the campaign's gate is closed, nobody fights, but the button that leads to its key must work.
    const auto goesOn = [&] { return ReadGame({"state"}) != state || CanPress("Gate/Go"); };
    if (!PlayFor(longestLull, goesOn).empty()) return "the fight stands still";
    return Perform(ForceSaveAndWait(), longestSave).empty() ? "" : "the game is not saved";
}

bool WatchesVideos() { return watchesVideos; }
bool HasOrdinaryThumb() { return hasOrdinaryThumb; }
