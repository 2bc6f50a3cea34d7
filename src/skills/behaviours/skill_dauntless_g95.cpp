// A tank whose laser grows stronger for as long as it stays on the same enemy.

#include "skills/behaviours/turret_vehicle.h"

namespace {

constexpr float growth = 0.4f, strongest = 4;  // damage factor: what each shot adds, and the maximum
// The tank parks in front of the buggy and the cannon, so that all three can be seen.
constexpr Vec3 firingPlace = FightPlace(605, 716);
constexpr Vec2 muzzle = {190, -174};

const PropLook tank = {.drawing = "laser",
                       .pieces = {{"body"},
                                  {"track", 2, PropPiece::Track},
                                  {"wheel_a", 0, PropPiece::Wheel, {-126, -53}},
                                  {"wheel_b", 0, PropPiece::Wheel, {-66, -43}},
                                  {"wheel_c", 0, PropPiece::Wheel, {0, -43}},
                                  {"wheel_d", 0, PropPiece::Wheel, {66, -43}},
                                  {"wheel_e", 0, PropPiece::Wheel, {128, -53}},
                                  {"turret", 0, PropPiece::Turret, {-26, -174}}},
                       .gait = PropLook::Driving,
                       .order = draw_order::units,
                       .size = 0.66f,
                       .shadow = 2.8f};
const PropLook beamLook = {"laser", {{"beam", 3}}, PropLook::Plain, draw_order::bullets - 1};
const PropLook glareLook = {"laser", {{"hit", 3}}};
const Sound engine("laser_tank_loop"), lockOn("laser_lock"), burn("laser_burn");

class SkillDauntlessG95 : public TurretVehicle {
public:
    SkillDauntlessG95()
        : TurretVehicle({.look = tank, .engine = engine, .firingPlace = firingPlace, .cadence = 0.3f}) {}

private:
    void Arrive(SkillProp&) override { damageMultiplierAdder = 0; }

    void Shoot(SkillProp& vehicle, const EnemyRef& target, const SkillCast& cast) override {
        vehicle.AimAt(CenterOf(target), BattleSeconds(0.15f));
        if (target == enemyToHitOld) {
            damageMultiplierAdder = std::clamp(damageMultiplierAdder + growth, 1.0f, strongest);
        } else {
            damageMultiplierAdder = 1;
        }
        if (!enemyToHitOld) {
            PlayOneShotWeapons(lockOn);
            enemyToHitOld = target;
        }
        PlayOneShotImpacts(burn);
        ShowLaser(vehicle, target);
        Damage(target, cast.criticals.Roll(cast.Damage() * Big(damageMultiplierAdder)));
    }

    void ShowLaser(SkillProp& vehicle, const EnemyRef& target) {
        if (!beam) beam = AddProp(*this, beamLook, {});
        if (!glare) glare = AddProp(*this, glareLook, {});
        beam->everyFrame = [this, tank = Ref<SkillProp>(vehicle), target](SkillProp& beam) {
            if (!tank || !target || !glare) return;
            beam.StretchBetween(tank->FindTurretPoint(muzzle), CenterOf(target));
            glare->SetPlace(CenterOf(target));
        };
        beam->everyFrame(*beam);

        const float swell = 0.4f + 0.3f * damageMultiplierAdder;
        beam->zoom.y = swell * 1.3f;
        tween::To(*beam, beam->zoom.y, swell, BattleSeconds(0.2f));
        glare->zoom = {swell, swell};
        tween::To(*glare, glare->zoom, Vec2{swell, swell} * 0.7f, BattleSeconds(0.2f));
    }

    void HoldFire() override {
        for (Ref<SkillProp>* part : {&beam, &glare}) {
            if (const Ref<SkillProp> prop = std::exchange(*part, nullptr)) prop->FadeAway(0.1f);
        }
    }

    void ResetSkill() override {
        HoldFire();
        TurretVehicle::ResetSkill();
    }

    Ref<SkillProp> beam, glare;
    EnemyRef enemyToHitOld;  // kept from one use of the skill to the next
    float damageMultiplierAdder = 0;
};

const RegisteredPrefab registered("SkillDauntlessG95", FurnishWith<SkillDauntlessG95>);

}  // namespace
