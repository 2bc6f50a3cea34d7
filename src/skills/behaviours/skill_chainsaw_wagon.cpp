// A lumberjack's wagon rattles in, revs up its chainsaw, and saws through the enemies in a shower of sparks.

#include "skills/behaviours/vehicle_charge.h"

namespace {

constexpr Vec2 bladeTip = {310, -96};
constexpr int sparkBursts = 9;

const PropLook wagon = {.drawing = "saw",
                        .pieces = {{"chain", 2, PropPiece::Turret, {96, -96}},
                                   {"body"},
                                   {"wheel_a", 0, PropPiece::Wheel, {-98, -44}},
                                   {"wheel_b", 0, PropPiece::Wheel, {62, -44}}},
                        .gait = PropLook::Driving,
                        .order = draw_order::units,
                        .size = 0.86f,
                        .shadow = 2.8f,
                        .exhaust = Vec2{-62, -250}};
const SkillEffect sparks = {
    .pictures = "saw/sparks", .frames = 4, .sparks = "effects/ember", .sparkCount = 5};
const Sound sawSound("chainsaw"), biteSound("chainsaw_bite");

class SkillChainsawWagon : public VehicleCharge {
public:
    SkillChainsawWagon() : VehicleCharge(wagon, 2.8f, sparks) {}

private:
    void Enter(SkillProp&) override { PlayOneShotLow(sawSound); }

    void WindUp(SkillProp& vehicle) override {
        tween::To(vehicle, vehicle.turretAngle, 38, BattleSeconds(0.4f)).SetEase(Ease::OutBack);
    }

    void Strike(SkillProp& vehicle) override {
        PlayOneShotMiddle(biteSound);
        tween::To(vehicle, vehicle.turretAngle, -6, BattleSeconds(0.1f));
        StartRoutine(Grind(vehicle));
    }

    static Routine Grind(Ref<SkillProp> vehicle) {
        for (int burst = 0; burst < sparkBursts && vehicle; ++burst) {
            ShowEffect(sparks, vehicle->FindTurretPoint(bladeTip));
            co_await Seconds(BattleSeconds(0.07f));
        }
    }
};

const RegisteredPrefab registered("SkillChainsawWagon", FurnishWith<SkillChainsawWagon>);

}  // namespace
