// A steel monster with a drill rears up, and then drills through all enemies.

#include "skills/behaviours/vehicle_charge.h"

namespace {

constexpr Vec2 drillTip = {400, -150};
constexpr float rearing = 17;  // degrees
constexpr int furrows = 5;

const PropLook monster = {.drawing = "drill",
                          .pieces = {{"jet", 2},
                                     {"bit", 3},
                                     {"body"},
                                     {"track", 2, PropPiece::Track},
                                     {"wheel_a", 0, PropPiece::Wheel, {-190, -54}},
                                     {"wheel_b", 0, PropPiece::Wheel, {-117.5f, -54}},
                                     {"wheel_c", 0, PropPiece::Wheel, {-45, -54}},
                                     {"wheel_d", 0, PropPiece::Wheel, {27.5f, -54}},
                                     {"wheel_e", 0, PropPiece::Wheel, {100, -54}}},
                          .gait = PropLook::Driving,
                          .order = draw_order::units,
                          .size = 0.86f,
                          .shadow = 4.1f,
                          .exhaust = Vec2{-250, -40}};
const SkillEffect burst = {
    .pictures = "drill/burst", .frames = 6, .size = 1.2f, .sparks = "effects/ember", .sparkCount = 12};
const SkillEffect rubble = {"drill/burst", 6, 0.6f};
const Sound engine("drill_roar"), crash("drill_crash");

class SkillAnnihilatorP31 : public VehicleCharge {
public:
    SkillAnnihilatorP31() : VehicleCharge(monster, 3.6f, rubble) {}

private:
    void Enter(SkillProp&) override { PlayOneShotMiddle(engine); }

    void WindUp(SkillProp& vehicle) override {
        tween::To(vehicle, vehicle.tilt, rearing, BattleSeconds(0.4f));
        tween::To(vehicle, vehicle.tilt, 0, BattleSeconds(0.2f))
            .SetEase(Ease::InQuad)
            .SetDelay(BattleSeconds(0.5f));
    }

    void Strike(SkillProp& vehicle) override {
        PlayOneShotMiddle(crash);
        vehicle.Squash({0.08f, -0.1f}, 0.3f);
        StartRoutine(Plough(vehicle));
    }

    static Routine Plough(Ref<SkillProp> vehicle) {
        for (int furrow = 0; furrow < furrows && vehicle; ++furrow) {
            if (furrow % 2 == 0) ShowEffect(burst, vehicle->FindPoint(drillTip));
            LeaveScorch(vehicle->GetPlace(), 1.2f);
            co_await Seconds(BattleSeconds(0.11f));
        }
    }
};

const RegisteredPrefab registered("SkillAnnihilatorP31", FurnishWith<SkillAnnihilatorP31>);

}  // namespace
