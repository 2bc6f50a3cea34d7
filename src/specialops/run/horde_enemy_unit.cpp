#include "specialops/run/horde_enemy_unit.h"

#include <algorithm>

#include "battle/blows.h"
#include "battle/draw_order.h"
#include "battle/weapons/auto_attack_implementation.h"
#include "engine/figures/world_figure.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "records/visuals/skins.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "widgets/sounds.h"

namespace {

constexpr float ordinaryHeight = 2.65f;  // world units
constexpr float shadowWidth = 1.7f, markWidth = 4.6f;
constexpr Vec2 ordinaryBar = {1.2f, 0.24f}, bossBar = {1.9f, 0.3f};
constexpr float crownWidth = 1.1f, crownHeight = 0.25f;  // above the bar
constexpr Vec3 mouth = {0, 1.5f, 0};
constexpr float riseSeconds = 0.3f, markSeconds = 0.1f;
constexpr float appearSoundSeconds = 0.75f, appearSoundChance = 0.3f;

constexpr float hitFlash = 0.7f, hitSeconds = 0.1f, hitShake = 0.15f;
constexpr float shadowFadeSeconds = 0.5f, vanishSeconds = 0.15f;
constexpr float deathKnock = 0.9f, deathKnockSeconds = 0.25f;

Object& AddPart(Object& parent, const char* name, float height) {
    return Create(name, &parent, [height](Object& part) { part.position.y = height; });
}

}  // namespace

// --- Appearing ---

void HordeEnemyUnit::SetEnemyHorde(EnemyUnitModelSO& model,
                                   const std::vector<SkinStyleProbabilityData>& styles, IdleNumber life,
                                   float speedMultiplier) {
    enemyModelSO = &model;
    speedEnemy = model.walkingSpeed * speedMultiplier;
    healthInstance.CurrentValue = healthInstance.RealValue = life * model.HPMinorMultiplier;
    scratch = life * Big(0.5);  // smaller hits are shown in small type, because a crowd takes many of them
    BuildBody(*GiveRandomEnemySkin(model, styles));
    if (model.IsBoss) SetNumbersToHealthBar();
    StartRoutine(AppearSoundSequence());
}

void HordeEnemyUnit::BuildBody(ModularZombieSkinSO& skin) {
    Object& zombie = GetObject();
    projectileAttack = skin.projectileAttack ? skin.projectileAttack : Prefab("ToxicSpit");
    unitBody = AddPart(zombie, "Body", 0);
    CharacterUnitObject = AddZombieFigure(*unitBody, skin.figure);
    Figure& figure = CharacterUnitObject->Get<WorldFigure>()->figure;
    enemyAnimationExecutor = CharacterUnitObject->Get<EnemyAnimationExecutor>();
    enemyAnimationExecutor->SetSkeleton(
        figure, &skin, enemyModelSO->ModularZombieAnimationSO, {}, FollowGameSpeed::No,
        GetChosenLevel().isSurvival ? SwitchesFigureOn::Yes : SwitchesFigureOn::No);
    enemyAnimationExecutor->Run(Force::Yes);
    enemyAnimationExecutor->SetTrackStartRandomRange(0, 1);

    const float size = figure.GetModel().bones.front().rest.scale.y, height = ordinaryHeight * size;
    showParticlesPosition = entityCenterPosition = AddPart(zombie, "Center", height * 0.45f);
    textDamagePosition = AddPart(zombie, "Numbers", height);
    healthBar = AddPart(zombie, "Health", height + 0.3f).Add<HealthBars>();
    healthBar->order = draw_order::healthBars;
    healthBar->size = enemyModelSO->IsBoss ? bossBar : ordinaryBar;
    HideHealthBar();
    shadow = AddGroundShadow(zombie, shadowWidth * size);
    targetMark =
        AddSprite(zombie, "props/aim_mark", {}, markWidth * std::max(size, 1.0f), draw_order::shadows);
    targetMark->SetEnabled(false);

    unitBody->scale.y = 0;
    tween::Scale(*unitBody, 1, riseSeconds).SetEase(Ease::OutBack);
}

void HordeEnemyUnit::Crown() {
    isCrowned = showLifeText = true;
    healthBar->ShowAsBoss();
    SetNumbersToHealthBar();
    AddSprite(healthBar->GetObject(), "icons/crown", {0, crownHeight}, crownWidth, healthBar->order);
}

Routine HordeEnemyUnit::AppearSoundSequence() {
    co_await Seconds(appearSoundSeconds);
    const bool isHeard = enemyModelSO->IsBoss || RandomFloat(0, 1) < appearSoundChance;
    if (isHeard && !enemyModelSO->AppearSoundsList.empty())
        PlayOneShotLow(RandomItem(enemyModelSO->AppearSoundsList));
}

// --- For the modes ---

bool HordeEnemyUnit::IsAwake() const { return !isFrozen && !isDead && IsGameRunning(); }

// Zombies are drawn looking left.
void HordeEnemyUnit::SetDirection(float side) { CharacterUnitObject->scale.x = side > 0 ? -1 : 1; }

AutoAttackImplementation& HordeEnemyUnit::SpawnProjectile() const {
    Object* shots = GetRun().GetEnemies().ShotsParent.Get();
    return *Create(projectileAttack, GetObject().GetWorldPosition() + mouth, shots)
                .Get<AutoAttackImplementation>();
}

void HordeEnemyUnit::StopAllBehaviours() {
    StopAllRoutines();
    enemyAnimationExecutor->Idle(Force::Yes);
    isFrozen = isInvincible = true;
}

void HordeEnemyUnit::ContinueAllBehaviours() { isFrozen = isInvincible = false; }

// The target mark replaces the zombie's shadow.
void HordeEnemyUnit::SetTargeted(bool isTargeted) {
    const bool isMarked = isTargeted && !isInvincible;
    if (isMarked == targetMark->IsEnabled()) return;
    targetMark->SetEnabled(isMarked);
    FadeShadow(isMarked ? 0 : 1, markSeconds);
}

void HordeEnemyUnit::FadeShadow(float alpha, float seconds) {
    tween::Kill(*shadow);
    tween::To(*shadow, &Sprite::color, Color{}.WithAlpha(alpha), seconds);
}

// --- Hits and death ---

void HordeEnemyUnit::TakeDamage(IdleNumber damage, bool isCritical) {
    if (isInvincible) return;
    ShowDamage(damage, isCritical);
    IdleNumber& life = healthInstance.CurrentValue;
    life = life - damage;
    if (life.value > 0) {
        Flinch();
        return SetNumbersToHealthBar();
    }
    life = {};
    DeathBehaviour();
    OnBattleUnitDead.Raise(*this);
}

void HordeEnemyUnit::Flinch() {
    CharacterUnitObject->Get<WorldFigure>()->figure.Flash(hitFlash, hitSeconds);
    enemyAnimationExecutor->Wince();
    tween::Kill(*unitBody);
    unitBody->scale = {1, 1};
    tween::ShakeScale(*unitBody, hitSeconds, {hitShake, hitShake}, 2);
}

void HordeEnemyUnit::DeathBehaviour() {
    isDead = isInvincible = true;
    StopAllRoutines();
    HideHealthBar();
    SetTargeted(false);
    if (!enemyModelSO->DeathSoundsList.empty()) PlayOneShotLow(RandomItem(enemyModelSO->DeathSoundsList));
    Create(Prefab(enemyModelSO->IsBoss ? "boss_burst" : "slime_burst"),
           entityCenterPosition->GetWorldPosition());
    if (enemyModelSO->IsBoss) FeelBlow(Blow::Heavy);
    StartRoutine(DieSequence());
}

Routine HordeEnemyUnit::DieSequence() {
    CharacterUnitObject->Get<WorldFigure>()->order = draw_order::corpses;
    FadeShadow(0, shadowFadeSeconds);
    tween::MoveLocalX(*unitBody, deathKnock * CharacterUnitObject->scale.x, deathKnockSeconds)
        .SetEase(Ease::OutCubic);
    enemyAnimationExecutor->Death();
    enemyAnimationExecutor->FadeEyes();
    const TrackHandle death = enemyAnimationExecutor->TrackEntry;
    co_await Until([death] { return !death || death->IsComplete(); });
    tween::Scale(*unitBody, {1.2f, 0}, vanishSeconds).SetEase(Ease::InCubic);
    DestroyAfter(GetObject(), vanishSeconds);
}
