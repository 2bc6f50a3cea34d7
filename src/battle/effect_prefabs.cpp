// The effects of a fight: flashes, bursts and fire.

#include "battle/draw_order.h"
#include "battle/flipbook.h"
#include "engine/content/prefab.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/particle_image.h"

namespace {

// A series of pictures, and sparks that fly off.
struct Effect {
    const char* prefab;
    const char* pictures;  // their name in art/battle/effects.svg, without the number
    int count;
    float secondsEach;
    float size;  // of the whole drawing, in world units
    const char* sparks = nullptr;
    int sparkCount = 0;
    float sparkSpeed = 4, sparkSize = 0.5f;  // world units
};
const Effect effects[] = {
    {"pistol_flash", "flash_pistol", 3, 0.03f, 4.2f},
    {"rifle_flash", "flash_rifle", 3, 0.03f, 3.4f},
    {"shotgun_flash", "flash_shotgun", 3, 0.035f, 4, "effects/smoke_1", 3, 1, 0.9f},
    {"minigun_flash", "flash_minigun", 3, 0.02f, 3},
    {"launcher_flash", "flash_launcher", 3, 0.04f, 3.6f, "effects/smoke_2", 4, 1.4f, 1.2f},
    {"launcher_back_flash", "smoke", 4, 0.07f, 2.6f, "effects/smoke_1", 4, 2, 1},
    {"laser_flash", "flash_laser", 3, 0.03f, 2.4f},
    {"cane_swish", "swish", 3, 0.05f, 3.4f},

    {"bullet_hit", "hit", 3, 0.04f, 3.4f, "effects/sparkle", 5, 7, 0.8f},
    {"companion_hit", "hit", 3, 0.03f, 1.9f},
    {"critical_hit", "critical_hit", 3, 0.05f, 4.4f, "effects/sparkle", 9, 11, 1.2f},
    {"boss_hit", "critical_hit", 3, 0.07f, 9, "effects/splat", 10, 11, 1.5f},
    {"blockade_blast", "explosion", 6, 0.06f, 5.5f, "effects/smoke_3", 12, 7, 2.6f},
    {"cane_hit", "hit", 3, 0.04f, 3.8f, "effects/sparkle", 6, 4, 0.6f},
    {"laser_hit", "hit_laser", 3, 0.03f, 2.2f, "effects/sparkle", 3, 5, 0.4f},
    {"fire_hit", "fire", 4, 0.06f, 2.4f, "effects/smoke_1", 2, 1, 0.8f},
    {"explosion", "explosion", 6, 0.045f, 3.6f, "effects/smoke_3", 6, 3, 1.1f},
    {"corpse_puff", "dust", 3, 0.07f, 4.6f, "effects/smoke_1", 7, 2.6f, 1.5f},
    {"claw_marks", "claw", 3, 0.045f, 2.9f},
    {"boss_burst", "explosion", 6, 0.04f, 5.5f, "effects/splat", 26, 15, 2.2f},
    {"slime_hit", "slime", 3, 0.06f, 2, "effects/splat", 4, 3, 0.4f},
    {"tap_flash", "hit", 3, 0.03f, 3, "effects/sparkle", 6, 4, 0.6f},
};

constexpr float longestEffect = 0.6f;  // seconds

void AddSparks(Object& object, const Effect& effect) {
    auto& sparks = object.Add<ParticleSystem>();
    sparks.picture = FindPicture(effect.sparks);
    sparks.order = draw_order::bullets;
    sparks.burst = effect.sparkCount;
    sparks.speed = {effect.sparkSpeed * 0.4f, effect.sparkSpeed};
    sparks.size = {effect.sparkSize * 0.6f, effect.sparkSize};
    sparks.lifetime = {0.15f, 0.35f};
    sparks.angle = {0, 360};
    sparks.spin = {-200, 200};
    sparks.endSize = 0.4f;
    sparks.duration = 0.1f;
}

void Furnish(Object& object, const Effect& effect) {
    auto& pictures = object.Add<Flipbook>();
    pictures.name = std::string("effects/") + effect.pictures;
    pictures.pictures = effect.count;
    pictures.secondsEach = effect.secondsEach;
    pictures.size = {effect.size, effect.size};
    pictures.order = draw_order::bullets;
    pictures.fades = effect.count > 3;  // so that long effects do not end suddenly
    if (effect.sparks) AddSparks(object, effect);
    DestroyAfter(object, longestEffect);
}
const RegisteredPrefabs<Effect> effectPrefabs(effects, Furnish);

// Pieces that fly off the enemies.
struct Splash {
    const char* prefab;
    const char* picture;
    int count;
    ParticleSystem::Range speed, size, lifetime;  // world units and seconds
    float direction, spread;                      // degrees
    float gravity;
    float endSize;
    Vec2 area;
};
constexpr const char *slime = "effects/slime_1", *plank = "effects/plank", *scrap = "effects/scrap";
const Splash splashes[] = {
    {"slime_burst", slime, 10, {2, 7}, {0.9f, 2}, {0.4f, 0.65f}, 80, 150, 16, 0.1f, {0.5f, 0.8f}},
    {"splinter", plank, 2, {3, 6}, {1.2f, 2}, {0.3f, 0.5f}, 110, 100, 16, 0.8f, {1, 1}},
    {"splinters", plank, 16, {4, 10}, {2, 4}, {0.6f, 1}, 90, 140, 18, 0.8f, {2.5f, 2}},
    {"scrap_chip", scrap, 2, {3, 7}, {1.2f, 2}, {0.3f, 0.5f}, 110, 100, 16, 0.8f, {1, 1}},
    {"scrap_burst", scrap, 16, {4, 10}, {2, 4}, {0.6f, 1}, 90, 140, 18, 0.8f, {2.5f, 2}},
    {"slime_drops", slime, 4, {3, 7}, {0.9f, 1.8f}, {0.3f, 0.5f}, 50, 100, 16, 0.1f, {0.3f, 0.5f}},
};

void FurnishSplash(Object& object, const Splash& splash) {
    auto& drops = object.Add<ParticleSystem>();
    drops.picture = FindPicture(splash.picture);
    drops.order = draw_order::bullets;
    drops.burst = splash.count;
    drops.speed = splash.speed;
    drops.size = splash.size;
    drops.lifetime = splash.lifetime;
    drops.direction = splash.direction;
    drops.spread = splash.spread;
    drops.gravity = splash.gravity;
    drops.endSize = splash.endSize;
    drops.area = splash.area;
    drops.endColor = Color{};  // the drops shrink instead of fading
    drops.angle = {0, 360};
    drops.duration = 0.1f;
    drops.destroysItself = true;
}
const RegisteredPrefabs<Splash> splashPrefabs(splashes, FurnishSplash);

// Sparks under the finger, in front of the interface.
void FurnishTapFeedback(Object& object) {
    auto& sparks = object.Add<ParticleImage>();
    sparks.picture = "effects/sparkle";
    sparks.size = {150, 150};
    sparks.burst = 6;
    sparks.speed = 420;
    sparks.seconds = 0.3f;
    sparks.Play();
}
const RegisteredPrefab tapFeedback("tap_feedback", FurnishTapFeedback);

}  // namespace
