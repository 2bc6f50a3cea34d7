#include "battle/crowd.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/random.h"

namespace {

// How far apart zombies must stand, along the road and across it, so that none hides another. In world units.
// Across, this is more than the road's width, because the health bar of a nearer zombie reaches up to the
// face of a farther one.
constexpr Vec2 elbowRoom = {1.4f, 2.3f};
constexpr float step = 0.1f;
constexpr float worthWalking = 0.5f;  // zombies only move up to a place that is nearer by this much
constexpr float untidiness = 0.25f;   // a random shift, so that no two waves look alike

}  // namespace

float Crowd::ClaimHalt(const Object& zombie, float nearest, float farthest) {
    const auto claim = std::ranges::find(claims, zombie.Life(), &Claim::zombie);
    const std::optional<Vec2> old = claim == claims.end() ? std::nullopt : std::optional(claim->place);
    Leave(zombie);
    Vec2 place = {std::min(nearest + RandomFloat(0, untidiness), farthest), zombie.GetWorldPosition().y};
    Vec2 best = place;
    float mostRoom = 0;
    for (; place.x <= farthest && mostRoom < 1; place.x += step) {
        const float room = MeasureRoom(place);
        if (room <= mostRoom) continue;
        mostRoom = room;
        best = place;
    }
    if (old && (mostRoom < 1 || best.x > old->x - worthWalking)) best = *old;
    claims.push_back({zombie.Life(), best});
    return best.x;
}

void Crowd::Leave(const Object& zombie) {
    std::erase_if(
        claims, [&](const Claim& claim) { return !IsAlive(claim.zombie) || claim.zombie == zombie.Life(); });
}

// Returns how much room there is to the nearest neighbour; 1 is enough.
float Crowd::MeasureRoom(Vec2 place) const {
    float room = 1;
    for (const Claim& claim : claims) {
        const Vec2 apart = place - claim.place;
        room = std::min(room, std::hypot(apart.x / elbowRoom.x, apart.y / elbowRoom.y));
    }
    return room;
}
