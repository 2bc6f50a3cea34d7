#include "skills/behaviours/vehicle_charge.h"

#include "skills/behaviours/approach.h"

namespace {

constexpr Vec3 firstStop = FightPlace(470, 525), secondStop = FightPlace(560, 665);
constexpr Vec3 exitLane = FightPlace(0, 760);
constexpr float vehicleReach = 3.2f;

}  // namespace

Routine VehicleCharge::ExecuteSkillSequence(SkillCast cast) {
    SkillTimeline time;
    const Approach approach = Approach::ToAll();
    const Vec3 exit = RightOfScreen(exitLane, vehicleReach);
    SkillProp& vehicle = AddProp(*this, look, approach.Edge(firstStop, vehicleReach));
    vehicle.facing = approach.Facing();
    vehicle.atReset = SkillProp::LeavesFor(exit, 1.5f);
    vehicle.MoveTo(approach.Place(firstStop), BattleSeconds(0.7f));
    Enter(vehicle);
    co_await time.Scaled(0.7f);

    const Vec3 strikingPlace = {FindCrowd().x + reach, secondStop.y, 0};
    vehicle.MoveTo(approach.IsFromBehind() ? strikingPlace : secondStop, BattleSeconds(0.5f));
    WindUp(vehicle);
    co_await time.Scaled(0.5f);

    vehicle.Leave(exit, BattleSeconds(1.5f), approach.IsFromBehind() ? Ease::InBack : Ease::Linear);
    co_await time.Scaled(0.2f);

    Strike(vehicle);
    DamageAllEnemies(cast.Roll(), onEachEnemy);
}
