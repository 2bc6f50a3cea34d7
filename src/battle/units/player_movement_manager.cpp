#include "battle/units/player_movement_manager.h"

#include "battle/fight_scene.h"
#include "battle/map/fade_system.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_vfx_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/clock.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "records/battle/environments.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr float stageDistance = 15;  // far enough to leave the screen
constexpr float stageSeconds = 2;
constexpr float secondsToFade = 1, fadeSeconds = 1;
constexpr float retrySeconds = 0.1f;

}  // namespace

PlayerMovementManager& AddPlayerMovement(Object& object, FadeSystem& fade) {
    const auto& battle = *Singleton<PlayerBattleManager>::get();
    auto& mover = object.Add<PlayerMovementManager>();
    mover.playerTransform = battle.player->GetObject();
    mover.playerVFXManager = battle.playerVFXManager;
    mover.fadeSystem = fade;
    return mover;
}

void PlayerMovementManager::Start() {
    playerDistanceToMove = GetFightPace().playerDistanceToMove;
    playerStartPosX = playerTransform->GetWorldPosition().x;
}

// --- Between waves ---

void PlayerMovementManager::MovePlayerNextWave(float smoothTime) {
    StopAllRoutines();
    StartRoutine(WalkToNextWave(smoothTime));
}

Routine PlayerMovementManager::WalkToNextWave(float smoothTime) {
    if (!IsGameRunning()) co_await Until(IsGameRunning);
    BeginToRun();
    LowerWeapon();
    playerVFXManager->StartPlayerWindVFX();
    MoveSoldierTo(playerStartPosX + playerDistanceToMove, BattleSeconds(smoothTime) / playerDistanceToMove);
}

void PlayerMovementManager::StopPlayerNextWave() {
    StopAllRoutines();
    StartRoutine(HaltForWave());
}

Routine PlayerMovementManager::HaltForWave() {
    if (!IsGameRunning()) co_await Until(IsGameRunning);
    tween::KillMoves(*playerTransform);
    playerVFXManager->StopPlayerWindVFX();
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->PlayerAnimationExecutor->Idle(Force::No);
    }
}

void PlayerMovementManager::StopPlayer() {
    Vec3 place = playerTransform->GetWorldPosition();
    if (place.x > playerStartPosX && IsGameRunning()) {
        place.x -= GetFightPace().currentMapSpeed * GetTarselTimeScale() * Now().frameSeconds;
    } else {
        place.x = playerStartPosX;
    }
    playerTransform->SetWorldPosition(place);
}

void PlayerMovementManager::MoveToStopPosWhileRunning() {
    if (!IsGameRunning()) return;
    StopAllRoutines();
    BeginToRun();
    MoveSoldierTo(playerStartPosX, BattleSeconds(1));
    playerVFXManager->StopPlayerWindVFX();
}

// --- To the next stage ---

void PlayerMovementManager::MovePlayerNextStage() {
    HoldMovePlayer.Stop();
    HoldMovePlayer = StartRoutine(RunToNextStage());
}

Routine PlayerMovementManager::RunToNextStage() {
    while (!IsGameRunning()) co_await Seconds(retrySeconds);
    StopAllRoutines();  // the current routine still runs to its end
    BeginToRun();
    LowerWeapon();
    StartRoutine(FadeDelay(secondsToFade));
    tween::Move(*playerTransform, PlaceAt(playerStartPosX + stageDistance), stageSeconds)
        .SetEase(Ease::Linear)
        .OnComplete([this] { TeleportPlayerOuterLeftScreen(); });
}

Routine PlayerMovementManager::FadeDelay(float delay) {
    co_await Seconds(delay);
    fadeSystem->FadeIn(fadeSeconds, AfterFade::Tell);
}

void PlayerMovementManager::TeleportPlayerOuterLeftScreen() {
    playerTransform->SetWorldPosition(PlaceAt(playerStartPosX + playerDistanceToMove));
}

// --- Shared steps ---

void PlayerMovementManager::BeginToRun() {
    tween::KillMoves(*playerTransform);
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->PlayerAnimationExecutor->Run(Force::Yes);
    }
}

void PlayerMovementManager::LowerWeapon() {
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->WeaponBehaviourExecutor->StopCurrentWeapon();
    }
}

Vec3 PlayerMovementManager::PlaceAt(float x) const {
    Vec3 place = playerTransform->GetWorldPosition();
    place.x = x;
    return place;
}

void PlayerMovementManager::MoveSoldierTo(float x, float seconds) {
    tween::Move(*playerTransform, PlaceAt(x), seconds).SetEase(Ease::Linear);
}
