#include "skills/skill_effects.h"

#include <algorithm>

#include "battle/flipbook.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/weapons/ranged_autoattack.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/theme.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float longestSpark = 0.7f;  // seconds
constexpr float scorchSeconds = 2.5f;
constexpr float bulletScatter = 0.15f;
constexpr float shakeDistance = 0.07f;  // world units for each point of strength
constexpr int shakeSwings = 6;          // a second, for each point of vibrato
constexpr float feltStrength = 5;  // the phone vibrates from this strength on; skills on AUTO stay below it

void AddSparks(Object& object, const SkillEffect& effect) {
    auto& sparks = object.Add<ParticleSystem>();
    sparks.picture = FindPicture(effect.sparks);
    sparks.order = draw_order::bullets;
    sparks.burst = effect.sparkCount;
    sparks.duration = 0.1f;
    sparks.spread = 150;
    sparks.speed = {4 * effect.size, 11 * effect.size};
    sparks.gravity = 16;
    sparks.size = {0.5f, 1.1f};
    sparks.lifetime = {longestSpark / 2, longestSpark};
    sparks.angle = {0, 360};
    sparks.spin = {-300, 300};
    sparks.endSize = 0.2f;
    sparks.endColor = Color{};
}

void FurnishEffect(Object& object, const SkillEffect& effect) {
    auto& pictures = object.Add<Flipbook>();
    pictures.name = std::string("shows/") + effect.pictures;
    pictures.pictures = effect.frames;
    pictures.secondsEach = effect.secondsEach;
    pictures.size = Vec2{wholeDrawing, wholeDrawing} * effect.size;
    pictures.order = effect.order;
    if (effect.sparks) AddSparks(object, effect);
    const float seconds = static_cast<float>(effect.frames) * effect.secondsEach;
    DestroyAfter(object, effect.sparks ? std::max(seconds, longestSpark) : seconds);
}

}  // namespace

Object& ShowEffect(const SkillEffect& effect, Vec3 place) {
    return Create([&](Object& object) { FurnishEffect(object, effect); }, place);
}

void DamageAllEnemies(const SkillHit& hit, const SkillEffect& onEach) {
    for (const EnemyRef& enemy : FindHittableEnemies()) ShowEffect(onEach, CenterOf(enemy));
    DamageAllEnemies(hit);
}

void LeaveScorch(Vec3 place, float size) {
    const auto furnish = [&](Object& object) {
        auto& mark = object.Add<Sprite>("shows/common/scorch", Vec2{wholeDrawing, wholeDrawing} * size);
        mark.order = draw_order::scorch;
        tween::To(mark, mark.color, Color{}.WithAlpha(0), scorchSeconds).SetEase(Ease::InCubic);
        DestroyAfter(object, scorchSeconds);
    };
    ScrollWithGround(Create(furnish, place));
}

void FireBullet(const SkillBullet& bullet, Vec3 muzzle, const EnemyRef& target, const SkillHit& hit) {
    const auto furnish = [&](Object& object) {
        object.Add<SkillProp>(bullet.look).tilt = (CenterOf(target) - muzzle).Flat().Angle();
        auto& attack = object.Add<RangedAutoattack>();
        attack.duration = bullet.longestFlight;
        attack.hurtParticlesPrefab = [&impact = bullet.impact](Object& at) { FurnishEffect(at, impact); };
    };
    Create(furnish, muzzle)
        .Get<AutoAttackImplementation>()
        ->Attack(target.Get(), hit.damage, hit.isCritical, bulletScatter);
}

void ShakeCamera(float seconds, float strength, int vibrato) {
    if (strength >= feltStrength) VibrationManager::Heavy();
    ShakeMainCamera(seconds, strength * shakeDistance, vibrato * shakeSwings);
}

// --- DarkOverlay ---

void DarkOverlay::FadeTo(float newDepth, float seconds) {
    tween::Kill(*this);
    tween::To(*this, depth, newDepth, seconds);
}

float DarkOverlay::GetDeepest() {
    float deepest = 0;
    for (const DarkOverlay* one : Listed<DarkOverlay>::All()) deepest = std::max(deepest, one->depth);
    return deepest;
}

void DarkOverlay::Draw(Painter& painter) {
    const auto& all = Listed<DarkOverlay>::All();
    if (depth <= 0 || *std::ranges::max_element(all, {}, &DarkOverlay::depth) != this) return;
    painter.transform = {};
    painter.Fill(painter.GetClip(), theme::curtain.WithAlpha(depth));
}
