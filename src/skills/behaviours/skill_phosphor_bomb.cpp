// A jet drops a bomb. Its pink gas stays on the road and burns the enemies.

#include "skills/behaviours/air_strike.h"

namespace {

constexpr int ticks = 25;
constexpr float tickSeconds = 0.29f;
// Places around the crater. The clouds in front are low, so that they hide no enemy's face.
constexpr Vec3 clouds[] = {{-0.3f, 0.9f, 0}, {2.2f, 0.5f, 0}, {-1.2f, -0.95f, 0}, {1.5f, -1.1f, 0}};

const PropLook jet = {.drawing = "phosphor",
                      .pieces = {{"jet", 2}, {"body"}},
                      .gait = PropLook::Flying,
                      .order = draw_order::aircraft,
                      .shadow = 3.8f};
const PropLook bomb = {.drawing = "phosphor", .pieces = {{"bomb"}}, .shadow = 1.2f};
const PropLook gas = {
    .drawing = "phosphor", .pieces = {{"gas", 4}}, .order = draw_order::units, .size = 0.9f};
const SkillEffect blast = {.pictures = "phosphor/blast",
                           .frames = 6,
                           .size = 1.3f,
                           .order = draw_order::aircraft,
                           .sparks = "icons/skull",
                           .sparkCount = 7};
const Sound jetSound("jet_pass"), blastSound("gas_blast"), hiss("gas_loop");

class SkillPhosphorBomb : public AirStrike {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        FlyOver(jet, jetSound, 0.75f);
        co_await time.Scaled(0.8f);

        const SkillHit burn = cast.Roll().DividedBy(ticks);
        DropBomb(bomb, 0.75f, [this](Vec3 ground) { Burst(ground); });
        co_await time.Scaled(0.75f);

        for (int tick = 0; tick < ticks; ++tick) {
            DamageAllEnemies(burn);
            co_await time.Scaled(tickSeconds);
        }
        StopLoop();
        ResetProps(*this);
    }

    void Burst(Vec3 ground) {
        PlayOneShotMiddle(blastSound);
        PlayLoop(hiss);
        ShowEffect(blast, ground);
        ShakeCamera(0.35f, 2, 3);
        float breath = 0.7f;  // seconds; no two clouds sway in step
        for (const Vec3 place : clouds) {
            SkillProp& cloud = AddProp(*this, gas, ground);
            cloud.alpha = 0.88f;
            cloud.atReset = [](SkillProp& cloud) { cloud.FadeAway(0.6f); };
            cloud.PopUp(0.5f);
            cloud.MoveTo(ground + place, 0.6f);
            tween::To(cloud, cloud.offset, {0.35f, 0.08f}, breath += 0.23f).SetEase(Ease::InOutSine).Yoyo();
        }
    }
};

const RegisteredPrefab registered("SkillPhosphorBomb", FurnishWith<SkillPhosphorBomb>);

}  // namespace
