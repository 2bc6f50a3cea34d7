#include "modes/grenade/parabolic_blast.h"

#include "battle/draw_order.h"
#include "battle/flipbook.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/tween.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float effectScalePerRadius = 0.5f;
constexpr float ringSeconds = 0.35f;
constexpr float joltPerRadius = 0.06f;
constexpr float slowerPictures = 1.6f;  // large effects play more slowly

void Enlarge(ParticleSystem& particles, float scale) {
    for (ParticleSystem::Range* range : {&particles.size, &particles.speed})
        *range = {range->from * scale, range->to * scale};
    particles.gravity *= scale;
    particles.area = particles.area * scale;
}

}  // namespace

void ShowParabolicEffect(const Prefab& effect, Vec2 place, float scale) {
    Create(
        [&](Object& object) {
            effect.Furnish(object);
            if (auto* particles = object.Get<ParticleSystem>()) Enlarge(*particles, scale);
            if (auto* pictures = object.Get<Flipbook>()) {
                pictures->size = pictures->size * scale;
                pictures->secondsEach *= slowerPictures;
            }
        },
        Vec3{place.x, place.y});
}

void ShowParabolicBlast(const Prefab& effect, const ParabolicBlast& blast) {
    ShowParabolicEffect(effect, blast.center, blast.AOE * effectScalePerRadius);
    Create(
        [&](Object& object) {
            auto& ring = object.Add<Sprite>("grenade/ring", Vec2{2, 2} * blast.AOE);
            ring.order = draw_order::bullets - 1;
            object.scale = {0.5f, 0.5f};
            tween::Scale(object, 1, ringSeconds).SetEase(Ease::OutCubic);
            tween::To(ring, &Sprite::color, Color().WithAlpha(0), ringSeconds).SetEase(Ease::InQuad);
            DestroyAfter(object, ringSeconds);
        },
        Vec3{blast.center.x, blast.center.y});
    ShakeMainCamera(0.25f, blast.AOE * joltPerRadius, 8);
    VibrationManager::Medium();
}
