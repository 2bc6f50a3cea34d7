#include "battle/campaign/current_level_notification.h"

#include <fmt/format.h>

#include "battle/campaign/global_level_manager.h"
#include "battle/fight_scene.h"
#include "battle/units/player_battle_manager.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float secondsToNotice = 2;  // until the soldier has run to the next stage
constexpr float fadeSeconds = 0.2f;

// Points on the path of the stage's name, in screen units from the middle of the fight.
constexpr float checkpointInnerRight = 70, checkpointInnerLeft = -70;
constexpr float checkpointOuterRight = 1900, checkpointOuterLeft = -1900;

constexpr TextStyle difficultyLetters = {50, theme::text};
constexpr TextStyle levelLetters = {100, theme::text};

}  // namespace

void BuildLevelNotification() {
    CreateCanvas("New stage", canvas_order::fightDisplays, [](Object& canvas) {
        AddBox(canvas, {Stretch(), Top(0, fightHeight)}).GetObject().Add<CurrentLevelNotificationAction>();
    });
}

// --- The notice ---

void CurrentLevelNotificationGUI::Wake() {
    currentDifficultyText = &AddLabel(*this, {Stretch(), Top(0, 56)}, "", difficultyLetters, Align::Center);
    currentDifficultyText->capitals = true;
    currentLevelText = &AddLabel(*this, {Stretch(), Top(52, 104)}, "", levelLetters, Align::Center);
}

void CurrentLevelNotificationGUI::SetGUI() {
    const GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    currentDifficultyText->text = position.currentLevelDifficulty->difficultyName;
    currentDifficultyText->color = position.currentLevelDifficulty->difficultyColor;
    currentLevelText->text = fmt::format("{}-{}", position.currentRound, position.currentStage);
}

// --- Animation ---

void CurrentLevelNotificationAction::Wake() {
    levelNotificationTransform = &AddBox(*this, {Middle(900), Top(224, 160)}, "Place").GetObject();
    levelNotificationGUI = &levelNotificationTransform->Add<CurrentLevelNotificationGUI>();
    surface = &levelNotificationTransform->Add<Group>();
    surface->blocksTouches = false;
    ResetPosition();
}

void CurrentLevelNotificationAction::Start() {
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnBossClearedAndStageStarted.Add(
            *this, &CurrentLevelNotificationAction::StartLevelNotificationSequence);
    }
}

void CurrentLevelNotificationAction::StartLevelNotificationSequence() {
    ResetPosition();
    StartRoutine(LevelNotificationSequence());
}

Routine CurrentLevelNotificationAction::LevelNotificationSequence() {
    co_await Seconds(secondsToNotice);
    levelNotificationGUI->SetGUI();
    const float pace = BattleSeconds(1);
    Object& notice = *levelNotificationTransform;
    notice.position.x = checkpointInnerRight;
    notice.SetActive(true);
    surface->alpha = 0;
    tween::To(*surface, &Group::alpha, 1.0f, fadeSeconds * pace);
    tween::MoveLocalX(notice, checkpointInnerLeft, timeToMove * pace).SetEase(Ease::InOutSine);
    co_await Seconds(timeToMove * pace);
    tween::MoveLocalX(notice, checkpointOuterLeft, timeToInOut * pace).SetEase(Ease::InOutSine);
    co_await Seconds(timeToInOut * pace);
    ResetPosition();
}

void CurrentLevelNotificationAction::ResetPosition() {
    StopAllRoutines();
    tween::Kill(*levelNotificationTransform);
    tween::Kill(*surface);
    levelNotificationTransform->position.x = checkpointOuterRight;
    levelNotificationTransform->SetActive(false);
}
