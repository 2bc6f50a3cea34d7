// What flies off the enemies.

#include "battle/draw_order.h"
#include "engine/content/prefab.h"
#include "engine/drawing/particle_system.h"

namespace {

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
const Splash splashes[] = {
    {"slime_drops",
     "effects/slime_1",
     3,
     {2, 5},
     {0.7f, 1.4f},
     {0.3f, 0.5f},
     50,
     100,
     16,
     0.1f,
     {0.3f, 0.5f}},
    {"slime_burst", "effects/slime_1", 10, {2, 7}, {0.9f, 2}, {0.4f, 0.65f}, 80, 150, 16, 0.1f, {0.5f, 0.8f}},
    {"splinter", "zombie_parts/plank", 2, {3, 6}, {1.2f, 2}, {0.3f, 0.5f}, 110, 100, 16, 0.8f, {1, 1}},
    {"splinters", "zombie_parts/plank", 16, {4, 10}, {2, 4}, {0.6f, 1}, 90, 140, 18, 0.8f, {2.5f, 2}},
};

void Furnish(Object& object, const Splash& splash) {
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
    drops.endColor = Color{};  // they shrink, and do not fade
    drops.angle = {0, 360};
    drops.duration = 0.1f;
    drops.destroysItself = true;
}

const bool areRegistered = [] {
    for (const Splash& splash : splashes) {
        RegisterPrefab(splash.prefab, [&splash](Object& object) { Furnish(object, splash); });
    }
    return true;
}();

}  // namespace
