#include "modes/worldboss/world_boss_air_attack.h"

#include "battle/draw_order.h"
#include "battle/flipbook.h"
#include "engine/content/prefab.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float chargeSeconds = 10;
constexpr float passSeconds = 1.15f, secondsToBomb = 1.25f, fallSeconds = 0.8f;

// World units.
constexpr Vec3 planeStart = {-15, 7.4f}, planeEnd = {15, 8};
constexpr float dropHeight = 22, drawingSize = 13;
constexpr float bombTilt = 15, tiltSeconds = 0.4f;
constexpr int blastPictures = 6;
constexpr float blastSeconds = 0.5f;
constexpr float shakeSeconds = 0.5f, shakeStrength = 0.26f;
constexpr int shakeSwings = 12;

const Sound readySound("skill_ready"), planeSound("plane_pass"), fallSound("bomb_fall"),
    explosionSound("bomb_blast");

void AddDrawing(Object& object, const char* picture) {
    object.Add<Sprite>(picture, Vec2{drawingSize, drawingSize}).order = draw_order::front;
}

void FurnishPlane(Object& plane) {
    AddDrawing(plane, "shows/bomber/body");
    AddDrawing(plane, "shows/bomber/prop_1");
}

void FurnishBlast(Object& blast) {
    auto& pictures = blast.Add<Flipbook>();
    pictures.name = "shows/bomber/blast";
    pictures.pictures = blastPictures;
    pictures.secondsEach = blastSeconds / blastPictures;
    pictures.size = {drawingSize * 1.3f, drawingSize * 1.3f};
    pictures.order = draw_order::front;
    pictures.fades = true;
    DestroyAfter(blast, blastSeconds);
}

}  // namespace

void WorldBossAirAttack::SliderAirAttackRefill() {
    charge = 0;
    tween::To(*this, charge, 1, BattleSeconds(chargeSeconds)).SetEase(Ease::Linear).OnComplete([] {
        PlayOneShotUI(readySound);
    });
}

void WorldBossAirAttack::ExecuteSkill(BattleEntityController& boss, IdleNumber damage) {
    if (!IsReady()) return;
    SliderAirAttackRefill();
    StartRoutine(ExecuteSkillSequence(boss, damage));
}

Routine WorldBossAirAttack::ExecuteSkillSequence(Ref<BattleEntityController> boss, IdleNumber damage) {
    PlayOneShotMiddle(planeSound);
    ShakeMainCamera(shakeSeconds, shakeStrength, shakeSwings);
    Object& plane = Create(FurnishPlane, planeStart);
    tween::MoveLocal(plane, planeEnd, passSeconds).SetEase(Ease::Linear);
    DestroyAfter(plane, passSeconds);
    co_await Seconds(secondsToBomb);
    if (!boss) co_return;

    // The bomb is attached to the boss, so it hits him wherever he walks.
    PlayOneShotMiddle(fallSound);
    Object& bomb = Create([](Object& object) { AddDrawing(object, "shows/bomber/bomb"); },
                          boss->GetObject().GetWorldPosition() + Vec3{0, dropHeight});
    bomb.SetParent(boss->entityCenterPosition.Get());
    tween::Rotate(bomb, bombTilt, tiltSeconds);
    tween::MoveLocal(bomb, {}, fallSeconds).SetEase(Ease::Linear);
    DestroyAfter(bomb, fallSeconds);
    co_await Seconds(fallSeconds);
    if (!boss) co_return;

    PlayOneShotMiddle(explosionSound);
    Create(FurnishBlast, boss->GetObject().GetWorldPosition());
    ShakeMainCamera(shakeSeconds, shakeStrength, shakeSwings);
    VibrationManager::Heavy();
    boss->TakeDamage(damage, false);
}
