#include "battle/map/weather.h"

#include <cmath>

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "engine/clock.h"
#include "framework/game_speed.h"
#include "records/battle/environments.h"

namespace {

// Returns a little more than the part of the world that the screen shows.
Rect FindSky() {
    const float side = 10 + FindExtraSight();
    return {{-side, -2.4f}, {2 * side, 10.8f}};
}

// Returns a number from 0 to 1, always the same for the same input. The game's random numbers must not be
// used here: they belong to the fight.
float Scatter(int number) {
    const float value = std::sin(static_cast<float>(number) * 12.9898f) * 4375.85f;
    return value - std::floor(value);
}

float Wrap(double value, float begin, float length) {
    const double part = (value - begin) / length;
    return begin + static_cast<float>(part - std::floor(part)) * length;
}

}  // namespace

void Weather::Wake() { order = draw_order::weather; }

void Weather::Update() { way += GetFightPace().currentMapSpeed * GetTarselTimeScale() * Now().frameSeconds; }

void Weather::Draw(Painter& painter) {
    const auto* map = Singleton<DynamicMapManager>::get();
    if (!map || !map->currentEnvironmentSO) return;
    const DriftingThings& air = map->currentEnvironmentSO->air;
    if (air.count == 0) return;
    const Picture& picture = FindPicture(air.picture);
    const Affine world = painter.transform;
    const double time = Now().gameTime;
    const Rect sky = FindSky();
    for (int i = 0; i < air.count; ++i) {
        const float pace = 0.7f + 0.6f * Scatter(3 * i);  // things near the camera are large and fast
        const Vec2 start = {Scatter(3 * i + 1) * sky.size.x, Scatter(3 * i + 2) * sky.size.y};
        const double swing = time * pace + start.x, x = start.x + (air.speed.x * time - way) * pace,
                     y = start.y + air.speed.y * time * pace;
        const Vec2 place = {
            Wrap(x, sky.position.x, sky.size.x) + air.sway * static_cast<float>(std::sin(swing)),
            Wrap(y, sky.position.y, sky.size.y)};
        const float angle = Wrap(air.turning * swing, 0, 360), size = air.size * pace;
        painter.transform = TurnedForPictures(world * Affine::From(place, angle, {1, 1}));
        painter.alpha = air.alpha;
        painter.Draw(picture, {{size * -0.5f, size * -0.5f}, {size, size}});
    }
}
