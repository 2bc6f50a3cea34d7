#include "battle/units/companion_controller.h"

#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/shots.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/player/player_unit.h"
#include "stats/companion_damage.h"
#include "stats/owned_effects_manager.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr IdleNumber hundred = {100, 0};

}  // namespace

void CompanionController::AssignCompanionInstance(std::shared_ptr<CompanionInstance> companion) {
    companionInstance = std::move(companion);
    body->figure.SetSkin(companionInstance->GetModel()->figure);
}

void CompanionController::Start() {
    if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
        soldier->OnPlayerReseted.Add(*this, &CompanionController::ResetAutoAttack);
    }
    ResetAutoAttack();
}

// Runs and halts with the soldier.
void CompanionController::Update() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    const bool runs = soldier && !soldier->isPlayerAlreadyDead && soldier->PlayerAnimationExecutor &&
                      soldier->PlayerAnimationExecutor->IsRunning;
    if (runs == isRunning) return;
    isRunning = runs;
    body->figure.tracks.Set(0, runs ? "Run" : "Idle", Play::Looped);
}

void CompanionController::ResetAutoAttack() {
    StopAllRoutines();
    StartRoutine(AutoAttack());
}

Routine CompanionController::AutoAttack() {
    Rhythm shots;
    while (true) {
        const AllyController* soldier = PlayerBattleManager::GetSoldier();
        if (!soldier || soldier->healthInstance.CurrentValue.value <= 0) co_return;
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        const auto* spawner = Singleton<SpawnManager>::get();
        if (spawner && spawner->GiveAvailableEnemiesCountToAttack() > 0) Fire();

        const auto* totals = Singleton<OwnedEffectsManager>::get();
        const float bonus = totals ? totals->CalculateCompanionASPDOwnedEffect().value / 100 : 0;
        co_await shots.Next(BattleSeconds(companionInstance->GetModel()->attackSpeed / (1 + bonus)));
    }
}

void CompanionController::Fire() {
    const auto* spawner = Singleton<SpawnManager>::get();
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    auto* bullet = CreateBullet(companionInstance->GetModel()->basicAttackPrefab, *muzzle,
                                spawner->allyBulletsTransform.Get());
    if (!bullet) return;
    const PlayerUnitModelSO& strength = *soldier->playerModelSO;
    IdleNumber damage = GetTotalAttackAmount(*companionInstance);
    const float roll = RandomFloat(0, 100);
    const bool isCritical =
        strength.criticalChanceInstance && strength.criticalChanceInstance->CurrentValue.value >= roll;
    if (isCritical) damage = damage * (strength.criticalDamageInstance.CurrentValue / hundred);
    bullet->Attack(spawner->GiveFirstAvailableEnemyToAttack(GetObject().GetWorldPosition()), damage,
                   isCritical);
    if (isRunning) return;
    body->figure.tracks.Set(0, "Shoot", Play::Once);
    body->figure.tracks.Queue(0, "Idle", Play::Looped);
}
