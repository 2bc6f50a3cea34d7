// A gunship throws a web over every enemy. The webs cling to them, and then lightning strikes.

#include "skills/behaviours/approach.h"
#include "skills/skill_implementation.h"

namespace {

constexpr int volleys = 3;
constexpr Vec3 firingPlace = Approach::middleBerth, highUp = FightPlace(0, 200);
constexpr Vec2 muzzle = {136, 82};
constexpr Vec3 beforeChest = {-0.5f, 0, 0};
constexpr float webArc = 5;

const PropLook gunship = {.drawing = "thunder",
                          .pieces = {{"body"}, {"rotor", 2}, {"tail", 0, PropPiece::Rotor, {-206, -26}}},
                          .gait = PropLook::Flying,
                          .order = draw_order::aircraft,
                          .size = 0.64f,
                          .shadow = 2.4f};
const PropLook webLook = {.drawing = "thunder", .pieces = {{"web", 2}}, .size = 0.72f};
const SkillEffect flash = {"thunder/zap", 4, 0.4f};
const SkillEffect lightning = {.pictures = "thunder/zap",
                               .frames = 4,
                               .size = 0.95f,
                               .sparks = "effects/sparkle",
                               .sparkCount = 5,
                               .secondsEach = 0.09f};
const Sound rotor("helicopter_loop"), webSound("web_shot"), zap("web_zap");

class SkillThunderbird : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const Approach approach = Approach::ToAll();
        const Vec3 home = approach.Edge(highUp, 2.4f);
        SkillProp& flyer = AddProp(*this, gunship, home);
        flyer.facing = approach.Facing();
        flyer.atReset = [home](SkillProp& flyer) {
            flyer.Leave(home, 0.85f);
            Pitch(flyer, 10, 0.425f);
        };
        flyer.MoveTo(approach.Place(firingPlace), BattleSeconds(1.5f));
        Pitch(flyer, -20, 1.75f);
        PlayLoop(rotor);
        co_await time.Scaled(2);

        for (int volley = 0; volley < volleys; ++volley) {
            const Vec3 from = flyer.FindPoint(muzzle);
            ShowEffect(flash, from);
            flyer.Recoil(26, BattleSeconds(0.4f));
            for (const EnemyRef& enemy : FindHittableEnemies()) StartRoutine(WebSequence(from, enemy, cast));
            co_await time.Scaled(1);
        }
        co_await time.Fixed(0.5f);

        StopLoop();
        flyer.Leave(home, BattleSeconds(1.25f));
        Pitch(flyer, 20, 1.575f);
    }

    static void Pitch(SkillProp& flyer, float degrees, float seconds) {
        tween::Kill(flyer);
        tween::To(flyer, flyer.tilt, degrees, BattleSeconds(seconds));
    }

    Routine WebSequence(Vec3 from, EnemyRef enemy, SkillCast cast) {
        SkillTimeline time;
        PlayOneShotMiddle(webSound);
        SkillProp& web = AddProp(*this, webLook, from);
        web.spin = -500;
        web.zoom = {0.25f, 0.25f};
        tween::To(web, web.zoom, {1, 1}, BattleSeconds(0.6f)).SetEase(Ease::InQuad);
        web.JumpTo(CenterOf(enemy) + beforeChest, webArc, 1, BattleSeconds(0.6f)).OnComplete([&web, enemy] {
            web.spin = 0;
            web.everyFrame = [enemy](SkillProp& web) {
                if (enemy) web.SetPlace(CenterOf(enemy) + beforeChest);
            };
        });
        co_await time.Scaled(1);

        PlayOneShotImpacts(zap);
        ShowEffect(lightning, enemy ? CenterOf(enemy) : web.GetPlace());
        web.FadeAway(0.15f);
        Damage(enemy, cast.Roll().DividedBy(volleys));
    }
};

const RegisteredPrefab registered("SkillThunderbird", FurnishWith<SkillThunderbird>);

}  // namespace
