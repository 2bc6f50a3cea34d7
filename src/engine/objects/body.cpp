#include "engine/objects/body.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/collider.h"

namespace {

constexpr float stepsPerRadius = 4;
constexpr float mostSteps = 256;  // in one frame

}  // namespace

Vec2 Body::PredictFlight(Vec2 impulse, float seconds) const {
    return (velocity + impulse * (1 / mass)) * seconds +
           Vec2{0, -gravity * gravityScale * seconds * seconds / 2};
}

void Body::Update() {
    if (isKinematic) return;
    const float seconds = Now().frameSeconds;
    Collider* collider = GetObject().Get<Collider>();
    if (!collider || !collider->seeks || !collider->IsEnabled()) return Fly(seconds);

    const float way = PredictFlight({}, seconds).Length();
    const int steps = static_cast<int>(std::min(mostSteps, 1 + way / collider->radius * stepsPerRadius));
    for (int step = 0; step < steps && IsAlive() && IsActive() && !isKinematic; ++step) {
        Fly(seconds / static_cast<float>(steps));
        collider->Seek();
    }
}

void Body::Fly(float seconds) {
    const Vec2 way = PredictFlight({}, seconds);
    GetObject().SetWorldPosition(GetObject().GetWorldPosition() + Vec3{way.x, way.y});
    velocity.y -= gravity * gravityScale * seconds;
}
