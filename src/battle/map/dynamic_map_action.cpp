#include "battle/map/dynamic_map_action.h"

#include <algorithm>

#include "battle/fight_scene.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_movement_manager.h"
#include "engine/clock.h"
#include "framework/game_speed.h"

namespace {

constexpr float smoothingSeconds = 0.5f;  // between `startMapSpeedSmooth` and `stopMapSpeedSmooth`
constexpr float fadeOutSeconds = 1;
constexpr float secondsToEnemies = 0.9f, secondsToEnemiesAtDoubleSpeed = 1.1f;

}  // namespace

void BuildMap() {
    FadeSystem& fade = BuildFade();
    Create("Map", nullptr, [&](Object& map) {
        PlayerMovementManager& mover = AddPlayerMovement(map, fade);
        DynamicMapManager& layers = AddMapLayers(map);
        auto& driver = map.Add<DynamicMapAction>();
        driver.dynamicMapManager = layers;
        driver.playerMovementManager = mover;
        driver.fadeSystem = fade;
    });
}

void DynamicMapAction::Start() {
    fadeSystem->OnFadeInCompleted.Add(*this, &DynamicMapAction::RefreshMap);
    fadeSystem->OnFadeOutCompleted.Add(*this, &DynamicMapAction::StageMovementAfterBoss);
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->OnEnemyTarget.Add(*this, &DynamicMapAction::SetMapSpeed);
        soldier->OnPlayerReseted.Add(*this, &DynamicMapAction::ExitBossBattle);
        playerStartPosX = soldier->GetObject().GetWorldPosition().x;
    }
    dynamicMapManager->MapSetupDone.Add(*this, &DynamicMapAction::Refresh);
    StartRoutine(MoveMap());
}

bool IsRunningToNextStage() {
    const auto* map = Singleton<DynamicMapAction>::get();
    return map && map->isEndBossBattle;
}

void DynamicMapAction::Refresh() { dynamicMapManager->Refresh(); }

// --- Every frame ---

Routine DynamicMapAction::MoveMap() {
    while (true) {
        Scroll();
        if (!isPlayerMoving) playerMovementManager->StopPlayer();
        GetFightPace().currentMapSpeed = currentMapSpeed;
        co_await Frames(1);
    }
}

void DynamicMapAction::Scroll() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    const bool isSoldierAhead = soldier && soldier->GetObject().GetWorldPosition().x > playerStartPosX;
    if (!IsGameRunning() || !(isSoldierAhead || isEndBossBattle || isEnemyRunningAway)) {
        currentMapSpeed = 0;
        return;
    }
    if (isEndBossBattle) desiredMapSpeed = GetFightPace().mapSpeedAfterBoss;
    const float frameSeconds = Now().frameSeconds;
    currentMapSpeed +=
        (desiredMapSpeed - currentMapSpeed) * std::clamp(frameSeconds * currentMapSpeedSmooth, 0.0f, 1.0f);
    for (const Ref<DynamicMapLayer>& layer : dynamicMapManager->GetLayerTransformList()) {
        layer->Scroll(currentMapSpeed * GetTarselTimeScale() * frameSeconds);
    }
}

// --- What the soldier reports ---

void DynamicMapAction::SetMapSpeed(float speed) {
    if (isEnemyRunningAway) {
        desiredMapSpeed = GetFightPace().mapSpeed;
        currentMapSpeedSmooth = startMapSpeedSmooth;
        if (speed == 0 && !isStartWave) {
            isStartWave = true;
            playerMovementManager->MoveToStopPosWhileRunning();
        }
        return;
    }
    if (isEndBossBattle) return;
    desiredMapSpeed = speed;
    if (speed > 0 && isStartWave) {
        EaseSmoothing(stopMapSpeedSmooth, startMapSpeedSmooth, Ease::InSine);
        playerMovementManager->MovePlayerNextWave(1 / currentMapSpeedSmooth);
        isStartWave = false;
        isPlayerMoving = true;
    } else if (speed == 0 && isPlayerMoving) {
        EaseSmoothing(startMapSpeedSmooth, stopMapSpeedSmooth, Ease::OutSine);
        playerMovementManager->StopPlayerNextWave();
        isStartWave = true;
        isPlayerMoving = false;
    }
}

void DynamicMapAction::EaseSmoothing(float from, float to, Ease ease) {
    smoothing.Kill();
    currentMapSpeedSmooth = from;
    smoothing =
        tween::To(*this, &DynamicMapAction::currentMapSpeedSmooth, to, BattleSeconds(smoothingSeconds));
    smoothing.SetEase(ease);
}

// --- From stage to stage ---

void DynamicMapAction::AdvanceStage() {
    isPlayerMoving = true;
    isEndBossBattle = true;
    EaseSmoothing(stopMapSpeedSmooth, startMapSpeedSmooth, Ease::InSine);
    playerMovementManager->MovePlayerNextStage();
}

void DynamicMapAction::RefreshMap() {
    OnFadeInCompleted.Raise();
    Refresh();
    fadeSystem->FadeOut(fadeOutSeconds);
    StartRoutine(CallEnemiesSoon());
}

Routine DynamicMapAction::CallEnemiesSoon() {
    co_await Seconds(GetTarselTimeScale() > 1 ? secondsToEnemiesAtDoubleSpeed : secondsToEnemies);
    OnCallEnemies.Raise();
}

void DynamicMapAction::StageMovementAfterBoss() {
    isEndBossBattle = false;
    smoothing.Kill();
    currentMapSpeedSmooth = stopMapSpeedSmooth;
    OnBossCleared.Raise();
}
