// A tank with a boxing glove in its barrel.

#include "skills/behaviours/vehicle_charge.h"

namespace {

constexpr float restingReach = 0.55f, drawnReach = 0.25f, punchReach = 1.5f;
constexpr Vec2 knuckles = {480, -160};

const PropLook tank = {.drawing = "tank",
                       .pieces = {{"glove", 0, PropPiece::Arm, {150, -160}},
                                  {"turret", 0, PropPiece::Turret, {-10, -120}},
                                  {"body"},
                                  {"track", 2, PropPiece::Track},
                                  {"wheel_a", 0, PropPiece::Wheel, {-124, -43}},
                                  {"wheel_b", 0, PropPiece::Wheel, {-60.5f, -43}},
                                  {"wheel_c", 0, PropPiece::Wheel, {3, -43}},
                                  {"wheel_d", 0, PropPiece::Wheel, {66.5f, -43}},
                                  {"wheel_e", 0, PropPiece::Wheel, {130, -43}}},
                       .gait = PropLook::Driving,
                       .order = draw_order::units,
                       .size = 0.86f,
                       .shadow = 3.1f,
                       .exhaust = Vec2{-176, -110}};
const SkillEffect punch = {.pictures = "tank/punch",
                           .frames = 4,
                           .size = 1.2f,
                           .order = draw_order::aircraft,
                           .sparks = "icons/star",
                           .sparkCount = 8};
const SkillEffect bruise = {"tank/punch", 4, 0.65f};
const Sound engine("tank_roll"), punchSound("glove_punch");

class SkillTank : public VehicleCharge {
public:
    SkillTank() : VehicleCharge(tank, 3.7f, bruise) {}

private:
    void Enter(SkillProp& vehicle) override {
        PlayOneShotMiddle(engine);
        vehicle.reach = restingReach;
    }

    void WindUp(SkillProp& vehicle) override {
        tween::To(vehicle, vehicle.reach, drawnReach, BattleSeconds(0.5f));
    }

    void Strike(SkillProp& vehicle) override {
        PlayOneShotMiddle(punchSound);
        ShowEffect(punch, vehicle.FindPoint(knuckles));
        vehicle.reach = punchReach;
        tween::To(vehicle, vehicle.reach, 1, BattleSeconds(1)).SetEase(Ease::OutElastic).SetDelay(0.1f);
    }
};

const RegisteredPrefab registered("SkillTank", FurnishWith<SkillTank>);

}  // namespace
