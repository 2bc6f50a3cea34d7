// The sparkles and puffs of a run.

#include "battle/draw_order.h"
#include "engine/content/prefab.h"
#include "engine/drawing/particle_system.h"

namespace {

struct Sparkle {
    const char* prefab;
    const char* picture;
    int count;
    float spread;                                 // degrees around straight up
    ParticleSystem::Range speed, size, lifetime;  // world units and seconds
    Vec2 area;
    Color color;
};
const Sparkle sparkles[] = {
    {"horde_heal", "icons/plus", 9, 10, {2.5f, 5}, {0.5f, 0.9f}, {0.6f, 1}, {3, 1}, Color::Hex(0x9DF06A)},
    {"horde_stronger", "icons/arrow", 5, 10, {3, 5}, {0.6f, 0.9f}, {0.6f, 0.9f}, {2.4f, 0.6f}},
    {"horde_arrival", "effects/sparkle", 14, 160, {3, 8}, {1.6f, 2.6f}, {0.4f, 0.8f}, {1.5f, 1}},
    {"horde_dust", "effects/smoke_1", 6, 170, {1.5f, 3.5f}, {1.8f, 2.8f}, {0.3f, 0.5f}, {1, 0.6f}},
    {"horde_turning", "effects/slime_1", 12, 140, {3, 7}, {1.5f, 2.6f}, {0.4f, 0.7f}, {1, 1}},
    {"horde_gem_picked",
     "effects/sparkle",
     2,
     360,
     {3, 5},
     {1, 1.6f},
     {0.15f, 0.3f},
     {},
     Color::Hex(0xFFA6D2)},
};

void Furnish(Object& object, const Sparkle& sparkle) {
    auto& particles = object.Add<ParticleSystem>();
    particles.picture = FindPicture(sparkle.picture);
    particles.order = draw_order::bullets;
    particles.burst = sparkle.count;
    particles.spread = sparkle.spread;
    particles.speed = sparkle.speed;
    particles.size = sparkle.size;
    particles.lifetime = sparkle.lifetime;
    particles.area = sparkle.area;
    particles.startColor = sparkle.color;
    particles.endColor = sparkle.color.WithAlpha(0);
    particles.duration = 0.1f;
    particles.destroysItself = true;
}

const RegisteredPrefabs<Sparkle> sparklePrefabs(sparkles, Furnish);

}  // namespace
