#include "skills/behaviours/throw.h"

#include <algorithm>

#include "skills/skill_cast.h"
#include "widgets/sounds.h"

namespace {

constexpr float speed = 15;              // world units a second
constexpr float shortestFlight = 0.05f;  // seconds
constexpr float tumbling = -900;         // degrees a second

const Sound whoosh("throw");

}  // namespace

SkillProp& ThrowSequence(Component& owner, const ThrowArc& flight, std::function<void(Vec3)> onLanding) {
    PlayOneShotLow(whoosh);
    SkillProp& prop = AddProp(owner, flight.look, flight.from);
    prop.atReset = SkillProp::GoesOnUnseen;
    prop.spin = tumbling;
    const float seconds = BattleSeconds(std::max(shortestFlight, (flight.to - flight.from).Length() / speed));
    prop.Strike(prop.JumpTo(flight.to, flight.height, flight.bounces, seconds), std::move(onLanding));
    return prop;
}

Vec3 FindLandingPlace(Vec3 shift) {
    const EnemyRef target = FindNearestEnemy();
    return target ? target->showParticlesPosition->GetWorldPosition() + shift : FindNoTargetPlace();
}
