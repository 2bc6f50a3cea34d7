#include "modes/grenade/parabolic_units.h"

#include <cmath>

#include "battle/draw_order.h"
#include "battle/units/health_bars.h"
#include "engine/drawing/floating_text.h"
#include "engine/drawing/sprite.h"
#include "engine/figures/world_figure.h"
#include "engine/objects/collider.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "records/characters/characters.h"
#include "records/visuals/skins.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/player_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float soldierScale = 2.5f, barScale = 2.9f;
constexpr Vec3 numberOffset = {0, 5}, handPlace = {2.5f, -0.4f};
constexpr float fullLean = 14, throwingLean = -18;  // degrees
constexpr float hurlSeconds = 0.37f;                // from the start of the motion until the slime leaves

// How a dead zombie flies off the screen.
constexpr float fallDepth = 30, jumpHeight = 13, flightSeconds = 1;
constexpr float spinDegrees = 280, spinSeconds = 0.7f;

const Sound soldierFalls("hero_death");
const Sound zombieFalls[] = {Sound("zombie_death_1"), Sound("zombie_death_3"), Sound("zombie_death_5")};
const Sound zombieGloats("zombie_appear_2");

// Rounds up for display, so that a living unit shows at least 1.
IdleNumber RoundUp(IdleNumber number) { return Big(std::ceil(number.ToDouble() - 0.001)); }

}  // namespace

void ParabolicUnit::BuildBody(const char* tag, Vec2 size) {
    GetObject().tag = tag;
    GetObject().Add<Collider>().size = size;
    feet = &Create("Feet", &GetObject());
    feet->position.y = -size.y / 2;
    Object& bar = Create("Life", &GetObject());
    bar.position.y = size.y / 2 + 1.1f;
    bar.scale = {barScale, barScale};
    lifeCanvas = &bar.Add<HealthBars>();
    lifeCanvas->order = draw_order::healthBars;
    FillHealth();
}

void ParabolicUnit::FillHealth() {
    isDead = false;
    healthValue = healthMaxValue;
    lifeCanvas->GetObject().SetActive(true);
    lifeCanvas->ResetHealth();
    lifeCanvas->UpdateHealth(RoundUp(healthValue), RoundUp(healthMaxValue), true);
    GetObject().Get<Collider>()->SetEnabled(true);
}

void ParabolicUnit::LoseHealth(IdleNumber damage, float criticalAbove, int criticalFactor) {
    const bool isCritical = RandomFloat(0, 100) > criticalAbove;
    if (isCritical) damage = damage * Big(criticalFactor);
    ShowFloatingText(RoundUp(damage).ToString(), GetObject().GetWorldPosition() + numberOffset, "element",
                     isCritical ? "critical" : "default");
    isDead = damage >= healthValue;
    healthValue = isDead ? IdleNumber() : healthValue - damage;
    lifeCanvas->UpdateHealth(RoundUp(healthValue), RoundUp(healthMaxValue), true);
    lifeCanvas->GetObject().SetActive(!isDead);
    GetObject().Get<Collider>()->SetEnabled(!isDead);
}

// --- Soldiers ---

void CharacterControllerParabolic::Wake() {
    healthMaxValue = GetParabolicSettings().soldierHealth;
    BuildBody("Player", size);
    hand = &Create("Hand", &GetObject());
    hand->position = handPlace;
    grave = &Create("Grave", &GetObject(), [](Object& object) {
        object.Add<Sprite>("grenade/grave", Vec2{6, 6}).anchor = {0.5f, 1};
    });
    grave->position.y = -size.y / 2;
    grave->SetActive(false);

    Object& body = AddSoldierFigure(*feet);
    body.scale = {soldierScale, soldierScale};
    figure = &body.Get<WorldFigure>()->figure;
    auto& dresser = *body.Get<PlayerAnimationExecutor>();
    dresser.SetSkeleton(*figure, hero.modularSkinSO, hero.modularAnimationCharacterSO, FollowGameSpeed::No);
    dresser.ResetTo("Unarmed", "Off");
}

void CharacterControllerParabolic::TakeDamage(IdleNumber dmg) {
    if (isDead) return;
    LoseHealth(dmg, 80, 2);
    tween::Kill(*feet);
    feet->angle = 2 * fullLean;
    tween::Rotate(*feet, 0, 0.5f).SetEase(Ease::OutElastic);
    if (!isDead) return;
    feet->SetActive(false);
    grave->SetActive(true);
    ShowParabolicEffect(Prefab("corpse_puff"), GetObject().GetWorldPosition().Flat(), soldierScale);
    PlayOneShotHigh(soldierFalls);
}

void CharacterControllerParabolic::ResetCharacter() {
    FillHealth();
    feet->SetActive(true);
    grave->SetActive(false);
    LeanBack(0);
}

void CharacterControllerParabolic::LeanBack(float share) {
    tween::Kill(*feet);
    tween::Rotate(*feet, share * fullLean, 0.1f);
}

void CharacterControllerParabolic::ShowThrow() {
    tween::Kill(*feet);
    tween::Rotate(*feet, throwingLean, 0.07f).OnComplete([this] {
        tween::Rotate(*feet, 0, 0.4f).SetEase(Ease::OutBack);
    });
    PlayOnce("ANIM_ShowOff_Entry");
}

void CharacterControllerParabolic::Cheer() { PlayOnce("ANIM_ShowOff2_Entry"); }

void CharacterControllerParabolic::PlayOnce(const char* motion) {
    figure->tracks.Set(0, motion, Play::Once);
    figure->tracks.Queue(0, "ANIM_Unarmed_Idle", Play::Looped);
}

// --- Zombies ---

EnemyControllerParabolic::EnemyControllerParabolic(const ParabolicZombieSO& kind, float levelFactor)
    : kind(kind), multDamageValue(Big(levelFactor)) {
    healthMaxValue = kind.healthMaxValue * multDamageValue;
}

void EnemyControllerParabolic::Wake() {
    BuildBody("Enemy", kind.size);
    Object& body = AddZombieFigure(*feet, kind.skin->figure);
    body.scale = {kind.figureScale, kind.figureScale};
    animation = body.Get<EnemyAnimationExecutor>();
    animation->SetSkeleton(body.Get<WorldFigure>()->figure, kind.skin, kind.animations, {},
                           FollowGameSpeed::No);
    animation->Idle(Force::Yes);
    animation->SetTrackStartRandomRange(0, 1);
}

void EnemyControllerParabolic::TakeDamage(IdleNumber dmg, Vec2 explosionPosition, float force) {
    if (isDead) return;
    LoseHealth(dmg, 70, 3);
    ShowParabolicEffect(Prefab(isDead ? "slime_burst" : "slime_drops"), GetObject().GetWorldPosition().Flat(),
                        kind.figureScale);
    isDead ? FlyOff(explosionPosition, force) : animation->Wince();
    GetParabolicDefense().RenewAwaitTurn();
}

void EnemyControllerParabolic::FlyOff(Vec2 explosionPosition, float force) {
    StopAllRoutines();
    Object& zombie = GetObject();
    const Vec3 place = zombie.GetWorldPosition();
    const float aside = force * (explosionPosition.x > place.x ? -0.5f : 0.5f);
    zombie.GetInChildren<WorldFigure>()->order = draw_order::front;
    tween::Jump(zombie, place + Vec3{aside, -fallDepth}, jumpHeight, 1, flightSeconds)
        .SetEase(Ease::InSine)
        .OnComplete([&zombie] {
            ShowParabolicEffect(Prefab("slime_burst"), zombie.GetWorldPosition().Flat(), soldierScale);
            zombie.SetActive(false);
        });
    tween::Rotate(zombie, spinDegrees * flightSeconds / spinSeconds, flightSeconds).SetEase(Ease::Linear);
    PlayOneShotMiddle(zombieFalls[RandomInt(0, std::ssize(zombieFalls))]);
}

Routine EnemyControllerParabolic::WindUp(float seconds) {
    animation->ShowOff(Play::Once);
    PlayOneShotMiddle(zombieGloats);
    co_await Seconds(seconds - hurlSeconds);
    animation->Attack();
    co_await Seconds(1);
    animation->Idle(Force::Yes);
}
