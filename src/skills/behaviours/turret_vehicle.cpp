#include "skills/behaviours/turret_vehicle.h"

#include "skills/behaviours/approach.h"

namespace {

constexpr float shotDistance = FightPlace(1060, 0).x;
constexpr float vehicleReach = 2.6f;
// Vehicles pass behind the soldier, or in front of him if that is where they fire.
constexpr Vec3 backLane = FightPlace(0, 525), frontLane = FightPlace(0, 670);

}  // namespace

Routine TurretVehicle::ExecuteSkillSequence(SkillCast cast) {
    SkillTimeline time;
    const Approach approach = Approach::ToFirst();
    const Vec3 lane = sortie.firingPlace.y < frontLane.y ? frontLane : backLane;
    const Vec3 home = approach.Edge(lane, vehicleReach);
    SkillProp& vehicle = AddProp(*this, sortie.look, home);
    vehicle.facing = approach.Facing();
    vehicle.atReset = SkillProp::LeavesFor(home, 0.5f);
    vehicle.MoveTo(approach.Place(sortie.firingPlace), BattleSeconds(1.25f));
    PlayLoop(sortie.engine);
    co_await time.Scaled(1.25f);

    Arrive(vehicle);
    for (float shots = 0; shots < cast.Model().skillRepsFactor; ++shots) {
        if (const EnemyRef target = FindFirstEnemy(shotDistance)) {
            Shoot(vehicle, target, cast);
        } else {
            HoldFire();
        }
        co_await time.Scaled(sortie.cadence);
    }

    HoldFire();
    StopLoop();
    tween::To(vehicle, vehicle.turretAngle, 0, BattleSeconds(0.3f));
    vehicle.Leave(home, BattleSeconds(1));
}
