// A crop duster passes, the street goes dark, and a cloud pours acid on the enemies.

#include "skills/behaviours/air_strike.h"
#include "skills/behaviours/approach.h"

namespace {

constexpr float darknessDepth = 0.7f;
constexpr float cloudHeight = FightPlace(0, 290).y;
constexpr float rainWidth = 2.4f, rainDepth = 1.2f;  // to each side of the middle of the shower
constexpr float dropPause = 0.045f, dropSeconds = 0.4f;
constexpr float breeze = 0.5f, wind = 2.9f;  // how far the wind blows the drops to the left

const PropLook duster = {.drawing = "acid",
                         .pieces = {{"body"}, {"prop", 2}},
                         .gait = PropLook::Flying,
                         .order = draw_order::aircraft,
                         .shadow = 2.6f,
                         .exhaust = Vec2{-128, 52}};
const PropLook cloud = {.drawing = "acid",
                        .pieces = {{"cloud"}},
                        .gait = PropLook::Flying,
                        .order = draw_order::aircraft,
                        .size = 1.3f};
const PropLook drop = {"acid", {{"drop"}}};
const SkillEffect splash = {"acid/splash", 4, 0.9f, draw_order::units};
const Sound dusterSound("duster_pass"), rainSound("acid_loop"), sizzle("acid_sizzle");

class SkillAcidRain : public AirStrike {
    void Wake() override { darkness = GetObject().Add<DarkOverlay>(); }

    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        FlyOver(duster, dusterSound, 1.15f).atReset = SkillProp::GoesOn;
        co_await time.Scaled(1.25f);

        darkness->FadeTo(darknessDepth, BattleSeconds(0.5f));
        PlayLoop(rainSound);
        // The life bar of a boss next to the soldier would hide the cloud's face. So the cloud floats behind
        // the boss, and blows the rain at him.
        const float drift = Approach::ToAll().IsFromBehind() ? wind : breeze;
        SkillProp& sky = AddProp(*this, cloud, {FindCrowd().x + drift - breeze, cloudHeight, 0});
        sky.PopUp(0.35f);
        StartRoutine(Pour(sky.GetPlace(), drift));

        for (int tick = 0; tick < cast.Model().repetitions; ++tick) {
            co_await time.Scaled(0.5f);
            sky.Squash({0.12f, -0.14f}, 0.3f);
            PlayOneShotLow(sizzle);
            DamageAllEnemies(cast.Roll(), splash);
        }
        ResetSkill();
    }

    Routine Pour(Vec3 sky, float drift) {
        while (true) {
            co_await Seconds(dropPause);
            const float across = RandomFloat(-1, 1);
            const Vec3 from = sky + Vec3{across * rainWidth * 0.8f, -1.3f, 0};
            const Vec3 ground = {sky.x + across * rainWidth - drift, RandomFloat(-rainDepth, rainDepth), 0};
            SkillProp& prop = AddProp(*this, drop, from);
            prop.atReset = SkillProp::GoesOn;
            prop.tilt = (ground - from).Flat().Angle() + 90;  // the drop is drawn falling straight down
            prop.PopUp(0.1f);
            prop.Strike(prop.MoveTo(ground, dropSeconds, Ease::InSine),
                        [](Vec3 at) { ShowEffect(splash, at); });
        }
    }

    void ResetSkill() override {
        AirStrike::ResetSkill();
        darkness->FadeTo(0, 0.5f);
    }

    Ref<DarkOverlay> darkness;
};

const RegisteredPrefab registered("SkillAcidRain", FurnishWith<SkillAcidRain>);

}  // namespace
