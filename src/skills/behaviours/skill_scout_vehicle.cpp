// A buggy skids to a halt, and empties its gatling gun.

#include "skills/behaviours/turret_vehicle.h"

namespace {

constexpr Vec2 muzzle = {92, -196};

const PropLook buggy = {.drawing = "scout",
                        .pieces = {{"body"},
                                   {"wheel_a", 0, PropPiece::Wheel, {-82, -44}},
                                   {"wheel_b", 0, PropPiece::Wheel, {92, -36}},
                                   {"turret", 2, PropPiece::Turret, {-56, -190}}},
                        .gait = PropLook::Driving,
                        .order = draw_order::units,
                        .size = 0.9f,
                        .shadow = 2.9f,
                        .exhaust = Vec2{-170, -60}};
const PropLook tracer = {"scout", {{"bullet"}}};
const SkillEffect flash = {"scout/flash", 2};
const SkillEffect impact = {"saw/sparks", 4, 0.55f};
const Sound engine("buggy_loop"), brakes("buggy_brakes"), gatling("buggy_shot");

class SkillScoutVehicle : public TurretVehicle {
public:
    SkillScoutVehicle()
        : TurretVehicle(
              {.look = buggy, .engine = engine, .firingPlace = FightPlace(475, 682), .cadence = 0.18f}) {}

private:
    void Arrive(SkillProp& vehicle) override {
        PlayOneShotLow(brakes);
        tween::To(vehicle, vehicle.tilt, -7, BattleSeconds(0.12f)).Yoyo(2);
    }

    void Shoot(SkillProp& vehicle, const EnemyRef& target, const SkillCast& cast) override {
        PlayOneShotWeapons(gatling);
        vehicle.AimAt(CenterOf(target), BattleSeconds(0.15f));
        vehicle.Recoil(12, BattleSeconds(0.12f));
        const Vec3 from = vehicle.FindTurretPoint(muzzle);
        ShowEffect(flash, from).angle = vehicle.GetAim();
        FireBullet({tracer, impact, 0.18f}, from, target, cast.Roll());
    }
};

const RegisteredPrefab registered("SkillScoutVehicle", FurnishWith<SkillScoutVehicle>);

}  // namespace
