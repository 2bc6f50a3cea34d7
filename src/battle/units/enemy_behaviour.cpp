// What zombies do after their set-up: they walk, attack and die. (Set-up and damage are in
// enemy_controller.cpp.)
#include <algorithm>
#include <cmath>

#include "battle/battle_events.h"
#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_vfx_manager.h"
#include "battle/weapons/shots.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/clock.h"
#include "engine/figures/world_figure.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/visuals/figure_animations.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/force.h"
#include "visuals/unit_avatar.h"
#include "widgets/sounds.h"

namespace {

constexpr float walkCycleSeconds = 1.5f;  // zombies start it at a random point, so that no two march in step
constexpr float shortestWalk = 4.5f, longestWalk = 5;  // seconds between two stumbles

constexpr float lunge = 1, lungeSeconds = 0.14f;  // forwards, and the same time back again
constexpr float farthestLeap = 1.8f;              // to the first row; zombies farther back only lunge

constexpr float spitHeight = 2;             // height of the arc in which zombies spit
constexpr Vec2 missedSpit = {1.5f, 0.75f};  // harmless spit lands up to this far from the soldier

constexpr float secondsToAppearSound = 1.75f;
constexpr float appearSoundChance = 3;  // out of 10

constexpr float escapeDistance = 10, escapeSeconds = 3;

constexpr float shadowFadeSeconds = 0.5f;
// The soldier runs on as soon as the last zombie is dead, so the dead fly backwards and fall quickly. World
// units.
constexpr float deathKnock = 0.9f, lastDeathKnock = 3.4f, deathKnockSeconds = 0.5f;
constexpr float deathPace = 1.5f, lastDeathPace = 2.1f;
constexpr float trampleDistance = 1.9f;  // corpses nearer than this turn to dust before anybody steps on them

// A boss is blown through the air ahead of the soldier, and bursts there.
constexpr Vec3 bossEnd = {4.4f, 0.6f};
constexpr float bossFlightSeconds = 0.66f, bossTumble = -24;  // degrees
constexpr float deathFlash = 0.9f, deathFlashSeconds = 0.14f;
// A corpse turns to dust this long before its animation ends, or earlier.
constexpr float vanishSeconds = 0.16f;

const Sound biteSound("zombie_bite"), spitSound("zombie_spit"), bossBurstSound("explosion");

// Keeps the soldier from firing for as long as it exists, so that he can fire again however the routine
// around it ends.
class HeldFire {
public:
    HeldFire() { Allow(false); }
    ~HeldFire() { Allow(true); }
    HeldFire(const HeldFire&) = delete;

private:
    static void Allow(bool isAllowed) {
        if (AllyController* soldier = PlayerBattleManager::GetSoldier()) {
            soldier->WeaponBehaviourExecutor->isEnabled = isAllowed;
        }
    }
};

float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

}  // namespace

// --- Walking ---

Routine EnemyController::MoveTowardsPlayerAndAttack() {
    enemyAnimationExecutor->Run(Force::Yes);
    enemyAnimationExecutor->SetTrackStartRandomRange(0, walkCycleSeconds);
    float stopDistance = FindHalt();
    float secondsToStumble = RandomFloat(shortestWalk, longestWalk);
    DistanceEnemyPlayer = MeasureDistanceToSoldier();
    // On arrival, the zombie checks again: by now, a nearer place may be free.
    while (DistanceEnemyPlayer > stopDistance || DistanceEnemyPlayer > (stopDistance = FindHalt())) {
        if (IsGameRunning()) {
            if (enemyAnimationExecutor->IsRunning) enemyAnimationExecutor->Run(Force::No);
            DistanceEnemyPlayer = MeasureDistanceToSoldier();
            secondsToStumble -= Now().frameSeconds;
            if (secondsToStumble <= 0) {
                enemyAnimationExecutor->Stumble();
                secondsToStumble = RandomFloat(shortestWalk, longestWalk);
            }
            WalkTo(GetSoldierX(), speedEnemy * GetTarselTimeScale());
            enemyAnimationExecutor->SetAnimSpeed(speedEnemy, Force::No);
        }
        co_await Frames(1);
    }
    enemyAnimationExecutor->Idle(Force::No);
    StartRoutine(AutoAttack());
}

// Returns how far from the soldier this zombie halts, given where the other zombies are at the moment.
float EnemyController::FindHalt() {
    const float nearest = enemyModelSO->stopDistanceToPlayer + enemyModelSO->stopDistanceMinOffset;
    const float farthest = enemyModelSO->stopDistanceToPlayer + enemyModelSO->stopDistanceMaxOffset;
    auto* spawner = Singleton<SpawnManager>::get();
    return spawner ? spawner->crowd.ClaimHalt(GetObject(), nearest, farthest) : farthest;
}

float EnemyController::GetSoldierX() const {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    return soldier ? soldier->GetObject().GetWorldPosition().x : GetObject().GetWorldPosition().x;
}

float EnemyController::MeasureDistanceToSoldier() const {
    return std::abs(GetSoldierX() - GetObject().GetWorldPosition().x);
}

void EnemyController::WalkTo(float x, float speed) {
    Vec3 place = GetObject().GetWorldPosition();
    place.x = MoveTowards(place.x, x, speed * Now().frameSeconds);
    GetObject().SetWorldPosition(place);
}

// The gold-rush boss runs ahead of the soldier for as long as the map scrolls.
Routine EnemyController::MoveTowardsPlayerAndRunaway() {
    if (!PlayerBattleManager::GetSoldier()) co_return;
    enemyAnimationExecutor->Run(Force::Yes);
    // Measured from the place where the soldier will run, not from where he is at the moment.
    const float target = soldierPlace.x + enemyModelSO->stopDistanceToPlayer;
    while (true) {
        if (IsGameRunning()) WalkTo(target, GetFightPace().currentMapSpeed);
        co_await Frames(1);
    }
}

void EnemyController::StartRunawaySequence() {
    StopAllRoutines();
    const Vec3 place = GetObject().GetWorldPosition() + Vec3{escapeDistance, 0, 0};
    tween::Move(GetObject(), place, escapeSeconds).SetEase(Ease::InSine);
}

// --- Attacking ---

Routine EnemyController::AutoAttack() {
    const Ref<AllyController> soldier = PlayerBattleManager::GetSoldier();
    Rhythm blows;
    while (soldier && soldier->healthInstance.CurrentValue.value >= 0) {
        const float speed = GetTarselTimeScale();
        if (!IsGameRunning()) co_await Until(IsGameRunning);
        // Walk on if a nearer place is free, or if the soldier has moved back. Otherwise, a zombie that is
        // out of his range would stay there for ever.
        if (MeasureDistanceToSoldier() > FindHalt()) co_return StartWalking();
        if (soldier && soldier->healthInstance.CurrentValue.value > 0) {
            enemyAnimationExecutor->Attack();
            if (!isInvincible) StartRoutine(PlayAttack(speed));
        }
        co_await blows.Next(enemyModelSO->AttackSpeed / speed);
    }
}

Routine EnemyController::PlayAttack(float speed) {
    co_await Seconds(enemyModelSO->ModularZombieAnimationSO->RangedAttackAnimDelay / speed);
    AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier) co_return;
    if (!enemyModelSO->IsRanged || projectileFirePoint.empty()) {  // a zombie that cannot spit bites
        Lunge();
        PlayOneShotLow(biteSound);
        Create(Prefab("claw_marks"), soldier->entityCenterPosition->GetWorldPosition());
        soldier->TakeDamage(atkInstance.CurrentValue, false);
        co_return;
    }
    PlayOneShotLow(spitSound);
    for (int k = 1; k < static_cast<int>(projectileFirePoint.size()); ++k) {
        const Vec3 beside = {RandomFloat(-missedSpit.x, missedSpit.x),
                             RandomFloat(-missedSpit.y, missedSpit.y), 0};
        if (auto* spit = SpawnProjectile(k)) {
            spit->AttackPosition(soldier->GetObject().GetWorldPosition() + beside, spitHeight);
        }
    }
    if (auto* spit = SpawnProjectile(0)) {
        spit->AttackPlayer(*soldier, spitHeight, atkInstance.CurrentValue / IdleNumber{2, 0}, false);
    }
}

// Leaps at the soldier and back, so that the player sees which zombie bites.
void EnemyController::Lunge() {
    if (!unitBody) return;
    tween::KillMoves(*unitBody);
    unitBody->position = {};
    const float gap = MeasureDistanceToSoldier() - enemyModelSO->stopDistanceToPlayer;
    const float leap = gap > farthestLeap ? 0 : std::max(gap, 0.0f);
    tween::MoveLocalX(*unitBody, -lunge - leap, lungeSeconds).Yoyo(2);
}

AutoAttackImplementation* EnemyController::SpawnProjectile(int firePos) {
    Object& mouth = *projectileFirePoint[firePos];
    if (firePos < static_cast<int>(projectileMuzzleVFX.size()))
        ShowFlash(projectileMuzzleVFX[firePos], mouth);
    const auto* spawner = Singleton<SpawnManager>::get();
    return CreateBullet(projectileAttack, mouth, spawner ? spawner->enemyBulletsTransform.Get() : nullptr);
}

// --- Appearing ---

Routine EnemyController::AppearSoundSequence() {
    co_await Seconds(secondsToAppearSound);
    const std::vector<AudioClip*>& sounds = enemyModelSO->AppearSoundsList;
    if (sounds.empty()) co_return;
    if (!enemyModelSO->IsBoss && RandomFloat(0, 10) >= appearSoundChance) co_return;
    PlayOneShotLow(sounds[RandomInt(0, static_cast<int>(sounds.size()) - 1)]);
}

// The soldier does not fire until the king has finished showing off.
Routine EnemyController::AppearAndShowOff() {
    {
        const HeldFire held;
        enemyAnimationExecutor->ShowOff(Play::Once);
        const TrackHandle showOff = enemyAnimationExecutor->TrackEntry;
        co_await Until([showOff] { return !showOff || showOff->IsComplete(); });
    }
    StartWalking();
}

// --- Game motion ---

void EnemyController::StopEnemy() {
    StopAllRoutines();
    if (enemyModelSO->IsBlockade) return;
    enemyAnimationExecutor->Idle(Force::Yes);
    enemyAnimationExecutor->SetAnimSpeed(0, Force::No);
}

void EnemyController::ResumeEnemy() {
    if (enemyModelSO->IsBlockade) return;
    enemyAnimationExecutor->SetAnimSpeed(speedEnemy, Force::No);
    StartWalking();
}

// --- Death ---

void EnemyController::DeathBehaviour() {
    speedEnemy = 0;
    if (!enemyModelSO->IsBlockade && !isSwarmEnemy && !enemyModelSO->IsGoldRushBoss) {
        OnZombieKilled().Raise(*enemyAnimationExecutor->modularSkinSO);
    }
    const std::vector<AudioClip*>& sounds = enemyModelSO->DeathSoundsList;
    if (!sounds.empty()) PlayOneShotLow(RandomItem(sounds));
    if (enemyModelSO->IsBlockade || enemyModelSO->IsGoldRushBoss) {
        LeaveRemains();
    } else {
        Create(deathParticlesPrefab, entityCenterPosition->GetWorldPosition());
        enemyAnimationExecutor->Death();
        FallBack();
    }
    StopAllRoutines();
    StartRoutine(DieSequence());
}

// The last hit throws the zombie back, and living zombies are drawn in front of it.
void EnemyController::FallBack() {
    WorldFigure& body = *avatar->SkeletonAnimation();
    body.order = draw_order::corpses;
    body.figure.Flash(deathFlash, deathFlashSeconds);
    tween::Kill(*unitBody);
    GetObject().SetWorldPosition(unitBody->GetWorldPosition());  // the zombie may die in mid-leap
    unitBody->position = {};
    unitBody->angle = 0;
    unitBody->scale = scaleOriginal;
    if (enemyModelSO->IsBoss) return FlyOff();

    const auto* spawner = Singleton<SpawnManager>::get();
    const bool isLast = spawner && spawner->GiveAvailableEnemiesCountToStopMap() == 0;
    if (const TrackHandle death = enemyAnimationExecutor->TrackEntry) {
        death->timeScale *= isLast ? lastDeathPace : deathPace;
    }
    const float end = GetObject().position.x + (isLast ? lastDeathKnock : deathKnock);
    tween::MoveLocalX(GetObject(), end, BattleSeconds(deathKnockSeconds)).SetEase(Ease::OutCubic);
}

// The boss flies at the same pace at every game speed, like the soldier's run to the next stage.
void EnemyController::FlyOff() {
    avatar->SkeletonAnimation()->order = draw_order::units;
    Create(Prefab("boss_hit"), entityCenterPosition->GetWorldPosition());
    FeelBlow(Blow::Medium);
    GetObject().SetParent(nullptr);  // otherwise, the ground would carry him along
    const Vec3 place = GetObject().GetWorldPosition();
    tween::MoveLocalX(GetObject(), std::max(bossEnd.x, place.x), bossFlightSeconds).SetEase(Ease::OutCubic);
    tween::MoveLocalY(*unitBody, bossEnd.y, bossFlightSeconds).SetEase(Ease::OutQuad);
    tween::Rotate(*unitBody, bossTumble, bossFlightSeconds).SetEase(Ease::OutQuad);
    const TrackHandle death = enemyAnimationExecutor->TrackEntry;
    if (death && death->animation)
        death->timeScale = (death->animation->length - vanishSeconds) / bossFlightSeconds;
}

void EnemyController::LeaveRemains() {
    const Vec3 place = GetObject().GetWorldPosition();
    if (auto* effects = Singleton<PlayerVFXManager>::get(); effects && deathParticlesPrefab) {
        Create(deathParticlesPrefab, entityCenterPosition->GetWorldPosition(), &effects->GetObject());
    }
    if (enemyModelSO->IsBlockade && blockadeAfterPrefab) {
        PlayOneShotMiddle(bossBurstSound);
        Create(Prefab("blockade_blast"), entityCenterPosition->GetWorldPosition());
        FeelBlow(Blow::Heavy);
        PlaceAsBlockade(Create(blockadeAfterPrefab, place));
    }
    if (enemyModelSO->IsGoldRushBoss && goldRushBossAfterPrefab) {
        if (auto* player = Singleton<PlayerBattleManager>::get()) {
            Create(goldRushBossAfterPrefab, place, &player->GetObject());
        }
    }
}

Routine EnemyController::DieSequence() {
    if (enemyModelSO->IsBlockade || enemyModelSO->IsGunDropped) {
        DestroyEnemy();
        co_return;
    }
    if (shadowSpriteRenderer) {
        tween::To(*shadowSpriteRenderer, &Sprite::color, shadowSpriteRenderer->color.WithAlpha(0),
                  shadowFadeSeconds);
    }
    enemyAnimationExecutor->FadeEyes();
    const TrackHandle death = enemyAnimationExecutor->TrackEntry;
    co_await Until([this] { return IsCorpseDone(); });
    GoUpInDust();
    co_await Until([death] { return !death || death->IsComplete(); });
    DestroyEnemy();
}

bool EnemyController::IsCorpseDone() const {
    const TrackHandle death = enemyAnimationExecutor->TrackEntry;
    if (!death || death->IsComplete() || death->animation->length - death->trackTime < vanishSeconds)
        return true;
    const bool hasFallen = death->trackTime > death->animation->length / 2;
    return hasFallen && !enemyModelSO->IsBoss && MeasureDistanceToSoldier() < trampleDistance;
}

void EnemyController::GoUpInDust() {
    const WorldFigure& body = *avatar->SkeletonAnimation();
    const int chest = std::max(0, body.figure.GetModel().FindBone("chest"));
    const Vec2 place = body.GetObject().ToWorld() * (body.figure.GetBone(chest) * Vec2{});
    if (enemyModelSO->IsBoss) {
        Create(Prefab("boss_burst"), {place.x, place.y, 0});
        PlayOneShotMiddle(bossBurstSound);
        FeelBlow(Blow::Heavy);
    } else {
        ScrollWithGround(Create(Prefab("corpse_puff"), {place.x, place.y, 0}));
    }
    tween::Scale(*unitBody, {scaleOriginal.x * 1.2f, 0}, BattleSeconds(vanishSeconds)).SetEase(Ease::InCubic);
}

void EnemyController::DestroyEnemy() {
    StopAllRoutines();
    Destroy(GetObject());
}
