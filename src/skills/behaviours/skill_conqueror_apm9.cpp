// A white cannon on eight wheels. It fires only a few shots, each with a strong recoil.

#include "skills/behaviours/turret_vehicle.h"

namespace {

constexpr Vec2 muzzle = {204, -202};

const PropLook cannon = {.drawing = "pulse",
                         .pieces = {{"body"},
                                    {"wheel_a", 0, PropPiece::Wheel, {-146, -42}},
                                    {"wheel_b", 0, PropPiece::Wheel, {-52, -42}},
                                    {"wheel_c", 0, PropPiece::Wheel, {42, -42}},
                                    {"wheel_d", 0, PropPiece::Wheel, {136, -42}},
                                    {"turret", 0, PropPiece::Turret, {-30, -202}}},
                         .gait = PropLook::Driving,
                         .order = draw_order::units,
                         .size = 0.9f,
                         .shadow = 4};
const PropLook pulse = {.drawing = "pulse", .pieces = {{"shot"}}, .size = 1.15f};
const SkillEffect flash = {"pulse/ring", 4, 0.6f};
const SkillEffect impact = {
    .pictures = "pulse/ring", .frames = 4, .size = 1.4f, .sparks = "effects/sparkle", .sparkCount = 8};
const Sound engine("cannon_loop"), pulseSound("pulse_shot");

class SkillConquerorAPM9 : public TurretVehicle {
public:
    SkillConquerorAPM9()
        : TurretVehicle(
              {.look = cannon, .engine = engine, .firingPlace = FightPlace(560, 632), .cadence = 0.7f}) {}

private:
    void Shoot(SkillProp& vehicle, const EnemyRef& target, const SkillCast& cast) override {
        PlayOneShotWeapons(pulseSound);
        vehicle.AimAt(CenterOf(target), BattleSeconds(0.1f));
        vehicle.Recoil(64, BattleSeconds(0.5f));
        tween::To(vehicle, vehicle.tilt, 3, BattleSeconds(0.1f)).Yoyo(2);
        const Vec3 from = vehicle.FindTurretPoint(muzzle);
        ShowEffect(flash, from);
        FireBullet({pulse, impact, 0.35f}, from, target, cast.Roll());
    }
};

const RegisteredPrefab registered("SkillConquerorAPM9", FurnishWith<SkillConquerorAPM9>);

}  // namespace
