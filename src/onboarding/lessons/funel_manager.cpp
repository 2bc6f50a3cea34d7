#include "onboarding/lessons/funel_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "ads/ads_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/clock.h"
#include "engine/interface/touch.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "modes/dungeons/dungeon_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "onboarding/lessons/landing_gameplay_limiter_action.h"
#include "onboarding/lessons/pointing_hand.h"
#include "onboarding/lessons/tutorial_helper_manager.h"
#include "platform/services/analytics.h"
#include "records/liveops/quests.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "startup/settings/settings_manager.h"
#include "stats/statistics_screen.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/simple_panel.h"
#include "widgets/tooltips.h"

namespace {

constexpr double secondsOfAttention = 120;  // after a touch

}  // namespace

void BuildLessons() {
    BuildLandingGameplayLimiter();
    BuildTutorialHelpers();
    CreateCanvas("Lesson", canvas_order::lesson, [](Object& canvas) { canvas.Add<FunelManager>(); });
}

void SkipAllLessons() {
    for (const FunelUnitSO* lesson : AllAssets<FunelUnitSO>()) {
        FunelUnitInstance* record = FindLessonRecord(lesson);
        if (record && RegisteredLessons::HasScript(*lesson)) record->funelPassed = true;
    }
    const auto* runner = Singleton<FunelManager>::get();
    if (runner && runner->currentFunel) runner->currentFunel->Finish();
    if (auto* gate = Singleton<LandingGameplayLimiterManager>::get()) gate->CheckForLandingUnlock();
    if (auto* cover = Singleton<LandingGameplayLimiterAction>::get()) cover->RemoveGate();
}

// --- Setting up ---

void FunelManager::Wake() {
    touchedAt = Now().realTime;
    highlight = &AddBox(*this, Fill(), "Cover").GetObject().Add<Highlight>();
    dialogue = &AddDialogueBox(*this);
    freeHelper = &AddFreeHand(*this, "Hand");

    for (FunelUnitSO* model : AllAssets<FunelUnitSO>()) {
        FunelImplementation* lesson = RegisteredLessons::AddScript(GetObject(), *model);
        if (!lesson) continue;
        lesson->OnFunelFinished.Add(*this, &FunelManager::SetFunelPassed);
        FunelImplementations.push_back(lesson);
    }
}

Routine FunelManager::LateStart() {
    // If a lesson is due, closes all windows that opened with the scene, before the player sees them. Then
    // waits until the loading screen is gone.
    co_await Frames(2);
    if (const FunelImplementation* due = FindDueLesson(); due && !due->IsGoalReached()) CloseAllPanels();
    co_await Until(
        [] { return !IsSceneLoaded("Loading") && !IsChangingGameMode() && !IsLoadingPictureSeen(); });
    SetFunelLogic();
}

void FunelManager::SetFunelLogic() {
    for (Event<>* trigger : {&OnNewQuestSetted(), &OnQuestClaimed(), &OnQuestCompleted(),
                             &AdsManager::OnRewardedAdCompletedCallback(), &OnOkButtonPressed()}) {
        trigger->Add(*this, &FunelManager::CheckFunelsToShow);
    }
    if (auto* map = Singleton<DynamicMapAction>::get())
        map->OnBossCleared.Add(*this, &FunelManager::CheckFunelsToShow);
    isSetUp = true;
    CheckFunelsToShow();
}

// The lesson state outlives the scene, but a running lesson does not.
void FunelManager::Destroyed() {
    GetLessonState().funnelState = false;
    GetLessonState().currentFunelModel = nullptr;
}

// --- Starting and finishing ---

void FunelManager::CheckFunelsToShow() {
    if (!isSetUp || IsLessonRunning() || IsAdShowing() || IsChangingGameMode() || IsRunningToNextStage())
        return;
    FunelImplementation* lesson = FindDueLesson();
    if (!lesson) return;
    // Most lessons stop the fight until the player does what they ask. If the phone lies on a table
    // overnight, that would cost him the night's gold, so they wait for his next touch. A lesson about a
    // defeat ends by itself, and only makes sense right after it.
    if (IsPlayerHere() || lesson->funelModelReference->isAboutDefeat) StartLesson(*lesson);
}

bool FunelManager::IsPlayerHere() const { return Now().realTime < touchedAt + secondsOfAttention; }

FunelImplementation* FunelManager::FindDueLesson() const {
    const auto due = std::ranges::find_if(FunelImplementations, &FunelImplementation::IsDue);
    return due == FunelImplementations.end() ? nullptr : *due;
}

FunelImplementation* FunelManager::FindLesson(const FunelUnitSO* model) const {
    const auto found =
        std::ranges::find(FunelImplementations, model, &FunelImplementation::funelModelReference);
    return found == FunelImplementations.end() ? nullptr : *found;
}

void FunelManager::StartLesson(FunelImplementation& lesson) {
    FunelUnitSO& model = *lesson.funelModelReference;
    SendDesignEvent(fmt::format("FUNNEL:{:0>3}_{}", model.funelIndex, model.funelName));
    lesson.BringGift();
    // A lesson with nothing to show passes without disturbing the player.
    if (lesson.IsGoalReached()) return SetFunelPassed(&model);

    LessonState& state = GetLessonState();
    state.funnelState = true;
    state.currentFunelModel = &model;
    state.OnFunelStart.Raise();
    if (!model.isContinuation) CloseAllPanels();
    currentFunel = &lesson;
    stepsTaken = 0;
    StartRoutine(OverrideAnimations());
    lesson.StartFunel();
}

void FunelManager::SetFunelPassed(FunelUnitSO* funelModel) {
    FindLessonRecord(funelModel)->funelPassed = true;
    GetLessonState().funnelState = false;
    GetLessonState().currentFunelModel = nullptr;
    currentFunel = nullptr;
    dialogue->DisappearFunelUI();
    HideFunelMode();
    ForceSaveAll();
    CheckFunelsToShow();
}

// Keeps the soldier from running on the spot during a lesson.
Routine FunelManager::OverrideAnimations() {
    co_await Seconds(0.35f);
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (holdsFight && soldier && !soldier->isPlayerAlreadyDead)
        soldier->PlayerAnimationExecutor->Idle(Force::Yes);
}

// --- The screen ---

void FunelManager::SetFunelMode(Object& objectHighlight, Highlight::Gap gap) {
    HoldScreen();
    highlight->Show(*objectHighlight.Get<Box>(), gap);
    if (gap == Highlight::Gap::Touchable) freeHelper->PointAt(&objectHighlight);
}

void FunelManager::HoldScreen(Object* free) {
    highlight->Block(free ? free->Get<Box>() : nullptr);
    freeHelper->PointAt(nullptr);
    awaitedControl.clear();
    holdsFight = IsLandingUnlocked();  // at the closed gate, there is no fight
    StopOrResumeFight();
}

void FunelManager::HoldScreenOnly() {
    HideFunelMode();
    highlight->Block();
}

void FunelManager::HoldFightOnly() {
    HoldScreen();
    highlight->Dismiss();
}

void FunelManager::HideFunelMode() {
    highlight->Dismiss();
    freeHelper->PointAt(nullptr);
    awaitedControl.clear();
    holdsFight = false;
    StopOrResumeFight();
}

void FunelManager::Update() {
    if (!GetTouches().empty()) {
        const bool wasHere = IsPlayerHere();
        touchedAt = Now().realTime;
        if (!wasHere) CheckFunelsToShow();
    }
    StopOrResumeFight();
}

// Stops the fight again if something else has resumed it, such as a defeat that was under way. If the player
// leaves the phone alone, the fight goes on until his next touch, so that he loses no gold. Never resumes
// what something else has stopped.
void FunelManager::StopOrResumeFight() {
    auto* stopper = Singleton<TarselTimeStopper>::get();
    if (!stopper) return;
    const bool shouldStop = holdsFight && (IsPlayerHere() || !currentFunel->MayFightGoOn());
    if (shouldStop && stopper->IsGameRunning()) {
        stopper->StopGameMotion();
        hasStoppedFight = true;
    } else if (!shouldStop && std::exchange(hasStoppedFight, false)) {
        stopper->ResumeGameMotion();
    }
}

void FunelManager::CloseAllPanels() {
    auto* audio = Singleton<AudioManager>::get();
    if (audio) audio->BLOCK_ALL_INCOMING_UISOUNDS = true;
    CloseAllScreens();
    if (auto* settings = Singleton<SettingsManager>::get()) settings->CloseConsentPanel();
    DungeonManager::PreventShowDungeonPopups();  // one may be about to open after a dungeon run
    if (auto* statistics = Singleton<PlayerStatisticsUpgradeGUI>::get()) statistics->SetSwapPanels(true);
    if (auto* tooltips = Singleton<TooltipManager>::get()) tooltips->HideTooltip();
    if (audio) audio->BLOCK_ALL_INCOMING_UISOUNDS = false;
}
