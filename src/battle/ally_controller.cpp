#include "battle/ally_controller.h"

#include "battle/player_battle_manager.h"
#include "battle/spawn_manager.h"
#include "battle/weapon_behaviour_executor.h"
#include "framework/game_speed.h"
#include "framework/variables_validation_manager.h"
#include "records/environments.h"
#include "records/player.h"
#include "visuals/door.h"

namespace {

constexpr float mapCheckSeconds = 0.025f;
constexpr float firstTargetSeconds = 0.1f;  // until the gun learns of the first enemy
constexpr float targetSeconds = 0.01f;
constexpr float recoverySeconds = 1;
constexpr float shadowAlpha = 0.44f, shadowFadeSeconds = 0.5f;

}  // namespace

void AllyController::Wake() {
    if (auto* player = Singleton<PlayerBattleManager>::get()) {
        player->OnPlayerDataLoaded.Add(*this, &AllyController::SetPlayerStats);
    }
    OnRecalculateTotalPower().Add(*this, &AllyController::RefreshStats);
}

void AllyController::SetCharacterAvatar(const std::shared_ptr<PlayerInstance>&) {}

// --- Standing up ---

void AllyController::SetPlayerStats() {
    GetObject().scale = {1, 1};
    ResetPlayerStats();
}

void AllyController::ResetPlayerStats() {
    isPlayerAlreadyDead = false;
    ShowHealthBar();
    if (shadowSpriteRenderer)
        shadowSpriteRenderer->color = shadowSpriteRenderer->color.WithAlpha(shadowAlpha);
    if (showParticlesPosition) DestroyChildren(*showParticlesPosition);
    GetObject().scale = {1, 1};
    RefreshStats();
    healthInstance.CurrentValue = healthInstance.RealValue;
    if (healthBar) healthBar->ResetHealth();
    for (RoutineHandle* loop : {&mapSpeedLoop, &targetLoop, &recoveryLoop}) loop->Stop();
    recoveryLoop = StartRoutine(RecoverHealth());
    mapSpeedLoop = StartRoutine(CheckTargetToSetMapSpeed());
    targetLoop = StartRoutine(AutoAttack());
    WeaponBehaviourExecutor->RestartExecutor();
    PlayerAnimationExecutor->IsRunning = false;
    PlayerAnimationExecutor->Run(false);
    OnPlayerReseted.Raise();
}

void AllyController::RefreshStats() { OnPlayerRefreshed.Raise(); }

// --- The enemies before him ---

Routine AllyController::CheckTargetToSetMapSpeed() {
    while (true) {
        const auto* spawner = Singleton<SpawnManager>::get();
        if (spawner && healthInstance.CurrentValue.value > 0) {
            if (!isAfterFirstEnemy && spawner->GiveAvailableEnemiesCountToAttack() > 0) {
                isAfterFirstEnemy = true;
                OnEnemyTarget.Raise(0);
            } else if (isAfterFirstEnemy && spawner->GiveAvailableEnemiesCountToStopMap() > 0) {
                OnEnemyTarget.Raise(0);
            } else {
                isAfterFirstEnemy = false;
                OnEnemyTarget.Raise(movementAndTimeConfigurationSO->mapSpeed);
            }
        }
        co_await Seconds(mapCheckSeconds / GetTarselTimeScale());
    }
}

Routine AllyController::AutoAttack() {
    while (true) {
        const auto* spawner = Singleton<SpawnManager>::get();
        EnemyTarget = spawner && spawner->GiveAvailableEnemiesCountToAttack() > 0
                          ? spawner->GiveFirstAvailableEnemyToAttack(GetObject().GetWorldPosition())
                          : nullptr;
        if (!isAfterFirstEnemy) co_await Seconds(firstTargetSeconds / GetTarselTimeScale());
        WeaponBehaviourExecutor->RefreshEnemyTarget(EnemyTarget.Get());
        co_await Seconds(targetSeconds / GetTarselTimeScale());
    }
}

// --- Health ---

Routine AllyController::RecoverHealth() {
    while (true) {
        co_await Seconds(recoverySeconds / GetTarselTimeScale());
        if (!IsGameRunning()) co_await Until([] { return IsGameRunning(); });
        IdleNumber& health = healthInstance.CurrentValue;
        health = health + healthRecoveryInstance.CurrentValue;
        if (health > healthInstance.RealValue) health = healthInstance.RealValue;
        ShowHealthBar();
        if (healthBar) healthBar->UpdateHealth(health, healthInstance.RealValue, false);
    }
}

void AllyController::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible || isPlayerAlreadyDead) return;
    IdleNumber& health = healthInstance.CurrentValue;
    if (health > healthInstance.RealValue) health = healthInstance.RealValue;
    ShowDamage(damage, isCritical);
    if ((health - damage).value <= 0) {
        health = {};
        isPlayerAlreadyDead = true;
        DeathBehaviour();
        return;
    }
    health = health - damage;
    ShowHealthBar();
    if (healthBar) healthBar->UpdateHealth(health, healthInstance.RealValue, showLifeText);
}

void AllyController::DeathBehaviour() {
    HideHealthBar();
    if (shadowSpriteRenderer) {
        tween::To(*shadowSpriteRenderer, &Sprite::color, shadowSpriteRenderer->color.WithAlpha(0),
                  shadowFadeSeconds);
    }
    WeaponBehaviourExecutor->StopExecutor();
    StopAllRoutines();
    PlayerAnimationExecutor->Death();
    OnBattleUnitDead.Raise(*this);
}
