#include "modes/worldboss/world_boss_enemy.h"

#include <algorithm>

#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "engine/clock.h"
#include "engine/drawing/sprite.h"
#include "engine/figures/world_figure.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "modes/worldboss/world_boss_settings.h"
#include "records/battle/enemies.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "widgets/sounds.h"

namespace {

constexpr int mostRefills = 1000;  // how often a single hit may refill his life

constexpr float showOffPause = 4, gloatPause = 2, secondsToAppearSound = 1.75f;
constexpr float hitFlash = 0.3f, hitFlashSeconds = 0.1f, hitSquash = 0.025f, hitSquashSeconds = 0.1f;

// Measured at normal size; the whole giant is then enlarged.
constexpr Vec3 centerPlace = {0, 1.5f}, numbersPlace = {0.9f, 3.0f};
constexpr float numbersScatter = 0.7f;  // keeps the numbers of five guns apart
constexpr Vec2 shadowSize = {5, 2.2f};
constexpr float behindTarget = 0.15f;  // in the world: how far up the field from the hero the giant stands

const Sound slamSound("giant_slam");

}  // namespace

// --- Before the fight ---

void WorldBossEnemy::SetEnemyWorldBoss(const WorldBossSO& settings) {
    enemyModelSO = settings.worldBossEnemy;
    isInvincible = true;
    infiniteLifeFactor = settings.infiniteLifeFactor;
    infiniteAtkFactor = settings.infiniteAtkFactor;
    healthInstance.RealValue = healthInstance.CurrentValue =
        settings.lifeMultiplierBase * enemyModelSO->HPMinorMultiplier;
    atkInstance.RealValue = settings.atkMultiplierBase;
    AddBody();
    enemyAnimationExecutor->StartShowOffSequence(showOffPause);
    StartRoutine(AppearSoundSequence());
}

void WorldBossEnemy::AddBody() {
    Object& unit = GetObject();
    unit.scale = {enemyModelSO->bossExtraSizeValue, enemyModelSO->bossExtraSizeValue};
    unit.Add<Sprite>("effects/shadow", shadowSize).order = draw_order::shadows - 1;
    unitBody = AddPoint(unit, "Body", {});
    entityCenterPosition = showParticlesPosition = AddPoint(unit, "Center", centerPlace);
    textDamagePosition = AddPoint(unit, "Numbers", numbersPlace);

    ModularZombieSkinSO* skin = enemyModelSO->ModularSkinSO.front();
    CharacterUnitObject = AddZombieFigure(*unitBody, skin->figure);
    CharacterUnitObject->Get<WorldFigure>()->order = draw_order::units - 1;  // so that he hides no hero
    enemyAnimationExecutor = CharacterUnitObject->Get<EnemyAnimationExecutor>();
    enemyAnimationExecutor->SetSkeleton(CharacterUnitObject->Get<WorldFigure>()->figure, skin,
                                        enemyModelSO->ModularZombieAnimationSO, {}, FollowGameSpeed::No);
}

Routine WorldBossEnemy::AppearSoundSequence() {
    co_await Seconds(secondsToAppearSound);
    const std::vector<AudioClip*>& sounds = enemyModelSO->AppearSoundsList;
    if (!sounds.empty()) PlayOneShotLow(RandomItem(sounds));
}

// --- His attacks ---

void WorldBossEnemy::StartFight(std::vector<Ref<BattleUnitController>> party) {
    heroes = std::move(party);
    isInvincible = false;
    enemyAnimationExecutor->StopShowOffSequence();
    StartRoutine(Fight());
}

Routine WorldBossEnemy::Fight() {
    while (SetTarget()) {
        co_await MoveTowardsTarget();
        co_await AutoAttack();
    }
    isInvincible = true;  // shots that are still in the air no longer count
    enemyAnimationExecutor->StartShowOffSequence(gloatPause);
    OnWorldBossUnitNotTarget.Raise();
}

bool WorldBossEnemy::SetTarget() {
    std::erase_if(heroes, [](const Ref<BattleUnitController>& hero) { return !hero || hero->isInvincible; });
    EnemyTarget = heroes.empty() ? nullptr : RandomItem(heroes).Get();
    return !heroes.empty();
}

// Walks to the place in front of the hero from which his fists can reach him.
Routine WorldBossEnemy::MoveTowardsTarget() {
    const Vec3 goal =
        EnemyTarget->GetObject().GetWorldPosition() + Vec3{enemyModelSO->stopDistanceToPlayer, behindTarget};
    Vec3& place = GetObject().position;
    enemyAnimationExecutor->Run(Force::Yes);
    for (float distance; (distance = (goal - place).Length()) > 0.01f;) {
        const float step = IsGameRunning() ? enemyModelSO->walkingSpeed * Now().frameSeconds : 0;
        place = place + (goal - place) * std::min(1.0f, step / distance);
        co_await Frames(1);
    }
    enemyAnimationExecutor->Idle(Force::Yes);
}

// Starts each swing early enough for the fists to come down when the blow is due.
Routine WorldBossEnemy::AutoAttack() {
    const float swing =
        std::min(enemyModelSO->ModularZombieAnimationSO->RangedAttackAnimDelay, enemyModelSO->AttackSpeed);
    Rhythm blows;
    while (EnemyTarget && !EnemyTarget->isInvincible) {
        co_await blows.Next(enemyModelSO->AttackSpeed - swing);
        enemyAnimationExecutor->Attack();
        co_await blows.Next(swing);
        if (!EnemyTarget) break;
        PlayOneShotHigh(slamSound);
        FeelBlow(Blow::Light);
        Create(Prefab("claw_marks"), EnemyTarget->entityCenterPosition->GetWorldPosition());
        Create(Prefab("corpse_puff"), EnemyTarget->GetObject().GetWorldPosition() + Vec3{1.4f, 0});
        EnemyTarget->TakeDamage(atkInstance.RealValue, false);
    }
    co_await Seconds(swing);  // time to raise the fists again
}

// --- Damage to him ---

void WorldBossEnemy::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible) return;
    textDamagePosition->position =
        numbersPlace + Vec3{RandomFloat(-1, 1), RandomFloat(-1, 1)} * numbersScatter;
    ShowDamage(damage, isCritical);
    totalDamageTaken = totalDamageTaken + damage;
    IdleNumber& life = healthInstance.CurrentValue;
    if ((life - damage).value <= 0) return EmptyLife(damage);
    life = life - damage;
    Flinch();
}

void WorldBossEnemy::EmptyLife(IdleNumber damage) {
    IdleNumber& life = healthInstance.CurrentValue;
    for (int refills = 0; (damage - life).value > 0; ++refills) {
        if (refills == mostRefills) return;
        damage = damage - life;
        healthInstance.RealValue = life = healthInstance.RealValue * infiniteLifeFactor;
        atkInstance.RealValue = atkInstance.RealValue * infiniteAtkFactor;
        ++timesDefeated;
        OnBattleUnitInfiniteHealthDefeated.Raise(totalDamageTaken, timesDefeated);
    }
    life = life - damage;
    if (life.value <= 0) life = {};  // a zero may still have an exponent
}

void WorldBossEnemy::Flinch() {
    CharacterUnitObject->Get<WorldFigure>()->figure.Flash(hitFlash, hitFlashSeconds);
    tween::Kill(*unitBody);
    unitBody->scale = {1 + hitSquash, 1 - hitSquash};
    tween::Scale(*unitBody, 1, hitSquashSeconds);
}
