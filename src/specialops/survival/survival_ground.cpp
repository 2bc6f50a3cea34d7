#include "specialops/survival/survival_ground.h"

#include <algorithm>

#include "records/specialops/field_scenery.h"
#include "specialops/run/field.h"

namespace {

constexpr float elbowRoom = 0.6f;  // world units

Vec2 ClosestPoint(const Rect& area, Vec2 point) { return Least(Greatest(point, area.position), area.End()); }
float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

}  // namespace

SurvivalGround::SurvivalGround(const HordeSurvivalMapData& map)
    : fence(map.GetGround()), walls(map.ListWalls()) {}

Vec2 SurvivalGround::Slide(Vec2 place, Vec2 direction, float radius, Vec2 heading) const {
    for (const Rect& wall : walls) {
        const Vec2 away = place - ClosestPoint(wall, place);
        if (Dot(away, away) >= radius * radius || Dot(away, direction) >= 0) continue;
        const Vec2 along = DirectionOf({-away.y, away.x});
        const float side = Dot(along, heading) != 0 ? Dot(along, heading) : Dot(along, direction);
        direction = side < 0 ? along * -1 : along;
        // There is no way through between a wall and the fence, so turn back.
        if (heading != Vec2{} && !fence.Contains(place + direction * radius)) direction = direction * -1;
    }
    return direction;
}

Vec2 SurvivalGround::KeepInside(Vec2 place) const { return ClosestPoint(fence, place); }

bool SurvivalGround::IsFree(Vec2 place) const {
    const auto blocks = [place](const Rect& wall) { return wall.Inset(-elbowRoom).Contains(place); };
    return fence.Contains(place) && std::ranges::none_of(walls, blocks);
}

Vec2 SurvivalGround::FindFreePlace(Vec2 place) const {
    for (const Rect& wall : walls) {
        if (wall.Inset(-elbowRoom).Contains(place)) place.y = wall.position.y - elbowRoom;
    }
    return KeepInside(place);
}
