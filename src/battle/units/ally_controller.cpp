#include "battle/units/ally_controller.h"

#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/gear_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/figures/world_figure.h"
#include "framework/game_speed.h"
#include "framework/variables_validation_manager.h"
#include "records/battle/environments.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/player_unit.h"
#include "records/stats/statistics.h"
#include "records/visuals/figure_animations.h"
#include "stats/owned_effects_manager.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"
#include "visuals/show_hide_helmet.h"
#include "widgets/sounds.h"

namespace {

constexpr float mapCheckSeconds = 0.025f;
constexpr float firstTargetSeconds = 0.1f;  // until the gun gets its first target
constexpr float targetSeconds = 0.01f;
constexpr float recoverySeconds = 1;
constexpr float refreshSeconds = 5;
constexpr float shadowAlpha = 0.44f, shadowFadeSeconds = 0.5f;
constexpr Vec3 fallenPlace = {1.15f, 0.5f};  // where his body lands, clear of his companions
constexpr float fallSeconds = 0.4f;
constexpr float hitFlash = 0.7f, hitFlashSeconds = 0.18f;
constexpr float hitKnock = 0.14f;         // backwards, in world units
constexpr float hitKnockSeconds = 0.05f;  // backwards, and the same time forwards again

OwnedEffectsManager* Totals() { return Singleton<OwnedEffectsManager>::get(); }

}  // namespace

void AllyController::Wake() {
    if (auto* player = Singleton<PlayerBattleManager>::get()) {
        player->OnPlayerDataLoaded.Add(*this, &AllyController::BeginBattle);
    }
    if (gearManager) gearManager->OnGearUpdate.Add(*this, &AllyController::GearChanged);
    OnHelmetHide().Add(*this, &AllyController::UpdateHelmet);
    OnRecalculateTotalPower().Add(*this, &AllyController::RefreshStats);
}

void AllyController::BeginBattle() {
    ResetPlayerStats();
    SetHelmetVisual(IsHelmetShown());  // at the first start, stores that helmets are shown
    StartRoutine(RefreshStatsSequence());
}

// --- His character ---

void AllyController::SetCharacterAvatar(const std::shared_ptr<PlayerInstance>& character) {
    for (const CharacterUnitAvatar& avatar : modularAvatarsList) avatar.figure->SetActive(false);
    if (!character) return;
    CharacterUnitSO& model = *character->GetModel();
    if (const AnimationConstraintSO* limits = model.animationConstraintSO; limits && healthBar) {
        healthBar->GetObject().position = {limits->healthOffsetX, limits->healthOffsetY, 0};
    }
    for (const CharacterUnitAvatar& avatar : modularAvatarsList) {
        if (avatar.characterUnitModelSO != &model) continue;
        avatar.figure->SetActive(true);
        CharacterUnitObject = avatar.figure;
        playerModelSO->characterUnit = &model;
        WeaponSpawnPoint = avatar.weaponSpawnPoint;
        HelmetSpawnPoint = avatar.helmetSpawnPoint;
        FullHelmetSpawnPoint = avatar.fullHelmetSpawnPoint;
        playerAimIK = avatar.playerAimIK;
        const bool runs = PlayerAnimationExecutor && PlayerAnimationExecutor->IsRunning;
        PlayerAnimationExecutor = avatar.animation;
        PlayerAnimationExecutor->IsRunning = runs;  // because the street keeps scrolling
        PlayerAnimationExecutor->SetSkeleton(avatar.figure->Get<WorldFigure>()->figure, model.modularSkinSO,
                                             model.modularAnimationCharacterSO, FollowGameSpeed::Yes);
        WeaponBehaviourExecutor->playerAnimationExecutor = PlayerAnimationExecutor;
        WeaponBehaviourExecutor->playerWeaponDynamicStabilization = avatar.playerWeaponDynamicStabilization;
        if (gearManager) gearManager->UpdateGameplayGear(GetPlayerData()->gearPlayerConfiguration);
        UpdateHelmet();
    }
}

void AllyController::TakeWeapon(const Prefab& weapon) {
    WeaponBehaviourExecutor->ChangeWeapon(weapon, *WeaponSpawnPoint);
    GearChanged();
}

void AllyController::GearChanged() {
    UpdateHelmet();
    RefreshStats();  // because each weapon is aimed differently
}

void AllyController::UpdateHelmet() {
    const Object* helmet = ArmorEquipExecutor->currentHelmet.Get();
    const bool isHelmetSeen = helmet && IsHelmetShown();
    if (PlayerAnimationExecutor) {
        PlayerAnimationExecutor->ResetTo(GetCurrentWeaponAnimationType(),
                                         isHelmetSeen ? GetCurrentHelmetAnimationType() : "Off");
        if (isPlayerAlreadyDead) PlayerAnimationExecutor->Death();  // new gear must not get him up again
    }
    if (helmet) ArmorEquipExecutor->currentHelmet->SetActive(isHelmetSeen);
    OnHelmetUpdate.Raise();
}

const std::string& AllyController::GetCurrentHelmetAnimationType() const {
    return ArmorEquipExecutor->helmetAnimationType;
}

std::string AllyController::GetCurrentWeaponAnimationType() const {
    const WeaponUnitController* weapon = WeaponBehaviourExecutor->GetCurrentWeapon();
    if (WeaponBehaviourExecutor->IsWalkingCaneActivated()) return "Unarmed";
    return weapon && weapon->weaponAnimationSO ? weapon->weaponAnimationSO->animationType : "Unarmed";
}

const Object* AllyController::GetTargetCenter() const {
    return EnemyTarget ? EnemyTarget->entityCenterPosition.Get() : nullptr;
}

const AnimationConstraintSO* AllyController::GetAnimationConstraint() const {
    return playerModelSO && playerModelSO->characterUnit ? playerModelSO->characterUnit->animationConstraintSO
                                                         : nullptr;
}

// --- Standing up ---

void AllyController::ResetPlayerStats() {
    isPlayerAlreadyDead = false;
    ShowHealthBar();
    if (shadowSpriteRenderer) {
        tween::Kill(*shadowSpriteRenderer);
        shadowSpriteRenderer->color = shadowSpriteRenderer->color.WithAlpha(shadowAlpha);
    }
    if (showParticlesPosition) DestroyChildren(*showParticlesPosition);
    GetObject().scale = {1, 1};
    StandUp();
    if (const auto* totals = Totals()) {
        healthInstance.RealValue = totals->CalculateTotalLifeOwnedAndEquippedEffect();
    }
    healthInstance.CurrentValue = healthInstance.RealValue;
    RefreshStats();
    if (healthBar) healthBar->ResetHealth();

    for (RoutineHandle* loop : {&recoveryLoop, &mapSpeedLoop, &targetLoop}) loop->Stop();
    recoveryLoop = StartRoutine(RecoverHealth());
    mapSpeedLoop = StartRoutine(CheckTargetToSetMapSpeed());
    targetLoop = StartRoutine(AutoAttack());
    WeaponBehaviourExecutor->RestartExecutor(FollowGameSpeed::Yes);
    UpdateHelmet();
    PlayerAnimationExecutor->IsRunning = false;
    PlayerAnimationExecutor->Run(Force::No);
    OnPlayerReseted.Raise();
}

// --- His strength ---

Routine AllyController::RefreshStatsSequence() {
    while (true) {
        RefreshStats();
        co_await Seconds(refreshSeconds);
    }
}

void AllyController::RefreshStats() {
    const auto* totals = Totals();
    if (!totals || !GetPlayerData() || !playerModelSO) return;
    PlayerUnitModelSO& model = *playerModelSO;

    model.attackInstance.CurrentValue = totals->CalculateTotalAttackOwnedAndEquippedEffect(true);
    model.healthInstance.RealValue = totals->CalculateTotalLifeOwnedAndEquippedEffect();
    model.healthRecoverInstance.CurrentValue = totals->CalculateTotalLifeRecoveryOwnedAndEquippedEffect();
    atkInstance.CurrentValue = model.attackInstance.CurrentValue;
    TakeLife(model.healthInstance.RealValue);
    healthRecoveryInstance.CurrentValue = model.healthRecoverInstance.CurrentValue;
    model.attackSpeedInstance.CurrentValue = totals->CalculateAttackSpeed();
    model.criticalDamageInstance.CurrentValue = totals->CalculateTotalCriticalDamageOwnedAndEquippedEffect();

    model.criticalChanceInstance = PlayerBattleManager::GetStatistic(model._critChance);
    model.doubleShotInstance = PlayerBattleManager::GetStatistic(model._doubleShot);
    model.tripleShotInstance = PlayerBattleManager::GetStatistic(model._tripleShot);
    model.advancedAttackInstance = PlayerBattleManager::GetStatistic(model._advancedAttack);
    model.normalEnemyDamageInstance = PlayerBattleManager::GetStatistic(model._normalEnemyDamage);
    const IdleNumber criticalChance =
        model.criticalChanceInstance ? model.criticalChanceInstance->CurrentValue : IdleNumber();
    WeaponBehaviourExecutor->RefreshExecutorValues(
        playerAimIK.Get(), model.attackSpeedInstance.CurrentValue, atkInstance.CurrentValue, criticalChance,
        model.criticalDamageInstance.CurrentValue, model.doubleShotInstance, model.tripleShotInstance,
        model.normalEnemyDamageInstance);
    OnPlayerRefreshed.Raise();
}

// Changes his maximum life, and his health by the same amount. This can neither kill nor revive him.
void AllyController::TakeLife(IdleNumber life) {
    IdleNumber& health = healthInstance.CurrentValue;
    if (!isPlayerAlreadyDead) health = health + (life - healthInstance.RealValue);
    healthInstance.RealValue = life;
    if (!isPlayerAlreadyDead && health.value <= 0) health = {1, 0};
}

// --- The enemies in front of him ---

Routine AllyController::CheckTargetToSetMapSpeed() {
    while (true) {
        const auto* spawner = Singleton<SpawnManager>::get();
        if (spawner && healthInstance.CurrentValue.value > 0) {
            if (!isAfterFirstEnemy && spawner->GiveAvailableEnemiesCountToAttack() > 0) {
                OnEnemyTarget.Raise(0);
                isAfterFirstEnemy = true;
            } else if (isAfterFirstEnemy && spawner->GiveAvailableEnemiesCountToStopMap() > 0) {
                OnEnemyTarget.Raise(0);
            } else {
                OnEnemyTarget.Raise(GetFightPace().mapSpeed);
                isAfterFirstEnemy = false;
            }
        }
        co_await Seconds(BattleSeconds(mapCheckSeconds));
    }
}

Routine AllyController::AutoAttack() {
    while (true) {
        const auto* spawner = Singleton<SpawnManager>::get();
        EnemyTarget = spawner && spawner->GiveAvailableEnemiesCountToAttack() > 0
                          ? spawner->GiveFirstAvailableEnemyToAttack(GetObject().GetWorldPosition())
                          : nullptr;
        if (!isAfterFirstEnemy) co_await Seconds(BattleSeconds(firstTargetSeconds));
        WeaponBehaviourExecutor->RefreshEnemyTarget(EnemyTarget.Get());
        co_await Seconds(BattleSeconds(targetSeconds));
    }
}

// --- Health ---

Routine AllyController::RecoverHealth() {
    Rhythm seconds;
    while (true) {
        co_await seconds.Next(BattleSeconds(recoverySeconds));
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        IdleNumber& health = healthInstance.CurrentValue;
        const IdleNumber most = healthInstance.RealValue;
        health = health + healthRecoveryInstance.CurrentValue;
        if (health > most) health = most;
        ShowHealthBar();
        if (healthBar) healthBar->UpdateHealth(health, most, false);
    }
}

void AllyController::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible || isPlayerAlreadyDead) return;
    // Each hit must take exactly one number from the seeded sequence.
    const auto luck = static_cast<float>(GetRandomIntValue(0, 100));
    if (const auto* totals = Totals(); totals && totals->CalculateEvasionOwnedEffect().value > luck) {
        return ShowDamage(IdleNumber(), isCritical);
    }
    IdleNumber& health = healthInstance.CurrentValue;
    if (health > healthInstance.RealValue) health = healthInstance.RealValue;
    ShowDamage(damage, isCritical);
    if ((health - damage).value <= 0) {
        health = {};
        isPlayerAlreadyDead = true;
        if (useDeathParticles && deathParticlesPrefab) {
            Create(deathParticlesPrefab, GetObject().GetWorldPosition(), showParticlesPosition.Get());
        }
        DeathBehaviour();
        return;
    }
    health = health - damage;
    ShowHealthBar();
    if (healthBar) healthBar->UpdateHealth(health, healthInstance.RealValue, showLifeText);
    Flinch();
}

void AllyController::Flinch() {
    if (!CharacterUnitObject) return;
    tween::KillMoves(*unitBody);
    unitBody->position = {};
    tween::MoveLocalX(*unitBody, -hitKnock, hitKnockSeconds).Yoyo(2);
    if (auto* body = CharacterUnitObject->Get<WorldFigure>()) body->figure.Flash(hitFlash, hitFlashSeconds);
}

void AllyController::DeathBehaviour() {
    HideHealthBar();
    if (shadowSpriteRenderer) {
        tween::To(*shadowSpriteRenderer, &Sprite::color, shadowSpriteRenderer->color.WithAlpha(0),
                  shadowFadeSeconds);
    }
    WeaponBehaviourExecutor->StopExecutor();
    StopAllRoutines();
    if (playerModelSO->characterUnit) PlayOneShotHigh(playerModelSO->characterUnit->deadSoundAudioClip);
    PlayerAnimationExecutor->Death();
    Fall();
    OnBattleUnitDead.Raise(*this);
}

void AllyController::Fall() {
    tween::KillMoves(*unitBody);
    tween::MoveLocal(*unitBody, fallenPlace, fallSeconds).SetEase(Ease::OutCubic);
    if (auto* body = CharacterUnitObject->Get<WorldFigure>()) body->order = draw_order::fallenSoldier;
    FeelBlow(Blow::Heavy);
}

void AllyController::StandUp() {
    tween::KillMoves(*unitBody);
    unitBody->position = {};
    if (auto* body = CharacterUnitObject->Get<WorldFigure>()) body->order = draw_order::units;
}
