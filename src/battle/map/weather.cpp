#include "battle/map/weather.h"

#include <algorithm>
#include <cmath>

#include "battle/draw_order.h"
#include "battle/map/dynamic_map_manager.h"
#include "engine/clock.h"
#include "engine/content/content.h"
#include "framework/game_speed.h"
#include "records/environments.h"

namespace {

struct Air {
    const char* environment;
    const char* picture;
    int count;
    float size;         // of the whole drawing, in world units
    Vec2 speed;         // world units a second
    float sway = 0;     // world units to each side
    float turning = 0;  // degrees a second
    float alpha = 1;
};
const Air airs[] = {
    {"city", "effects/ember", 18, 1.3f, {-0.35f, 0.45f}, 0.25f},
    {"park", "effects/leaf", 18, 1.2f, {-0.5f, -0.55f}, 0.5f, 70},
    {"harbour", "effects/mist", 6, 5, {-0.3f, 0}, 0.3f, 0, 0.5f},
    {"desert", "effects/sand", 16, 2.2f, {-5, -0.15f}, 0.1f, 0, 0.7f},
    {"snow", "effects/snowflake", 34, 0.9f, {-0.35f, -0.8f}, 0.3f, 30, 0.9f},
};

// A little more than the widest screen shows.
constexpr Rect sky = {{-8, -1.8f}, {16, 8.6f}};

const Air* FindAir() {
    const auto* map = Singleton<DynamicMapManager>::get();
    if (!map || !map->currentEnvironmentSO) return nullptr;
    const auto* air = std::ranges::find(airs, map->currentEnvironmentSO->ID, &Air::environment);
    return air == std::end(airs) ? nullptr : air;
}

// Always the same for a number, between 0 and 1: the game's own random numbers belong to the fight.
float Scatter(int number) {
    const float value = std::sin(static_cast<float>(number) * 12.9898f) * 4375.85f;
    return value - std::floor(value);
}

float Wrap(float value, float begin, float length) {
    const float part = (value - begin) / length;
    return begin + (part - std::floor(part)) * length;
}

}  // namespace

void Weather::Wake() { order = draw_order::weather; }

void Weather::Update() {
    way += FindAsset<MovementAndTimeConfigurationSO>("battle")->currentMapSpeed * GetTarselTimeScale() *
           Now().frameSeconds;
}

void Weather::Draw(Painter& painter) {
    const Air* air = FindAir();
    if (!air) return;
    const Picture& picture = FindPicture(air->picture);
    const Affine world = painter.transform;
    const auto time = static_cast<float>(Now().gameTime);
    for (int i = 0; i < air->count; ++i) {
        const float pace = 0.7f + 0.6f * Scatter(3 * i);  // the near ones are large and fast
        const Vec2 start = {Scatter(3 * i + 1) * sky.size.x, Scatter(3 * i + 2) * sky.size.y};
        const Vec2 moved = start + (air->speed * time - Vec2{way, 0}) * pace;
        const float swing = air->sway * std::sin(time * pace + start.x);
        const Vec2 place = {Wrap(moved.x, sky.position.x, sky.size.x) + swing,
                            Wrap(moved.y, sky.position.y, sky.size.y)};
        const float angle = air->turning * (time * pace + start.x), size = air->size * pace;
        painter.transform = TurnedForPictures(world * Affine::From(place, angle, {1, 1}));
        painter.alpha = air->alpha;
        painter.Draw(picture, {{size * -0.5f, size * -0.5f}, {size, size}});
    }
}
