// A sweet cat rises with its jet pack, gets angry, scratches three times, and is sweet again.

#include "skills/behaviours/approach.h"
#include "skills/skill_implementation.h"

namespace {

constexpr int scratches = 3;
constexpr Vec3 restingPlace = FightPlace(520, 930), hoverPlace = FightPlace(530, 375);
constexpr float pounce = 0.7f;  // share of the distance to its victim

const PropLook quietCat = {.drawing = "cat",
                           .pieces = {{"jet", 2}, {"quiet"}},
                           .gait = PropLook::Flying,
                           .order = draw_order::aircraft,
                           .size = 0.78f,
                           .exhaust = Vec2{-78, 170}};
const PropLook angryCat = {.drawing = "cat",
                           .pieces = {{"jet", 2}, {"quiet"}, {"angry"}},
                           .gait = PropLook::Flying,
                           .order = draw_order::bullets - 1,
                           .size = 0.78f,
                           .exhaust = Vec2{-78, 170}};
const SkillEffect claws = {
    .pictures = "cat/scratch", .frames = 4, .size = 1.05f, .sparks = "effects/sparkle", .sparkCount = 4};
const Sound takeOff("jetpack_up"), landing("jetpack_down"), roar("cat_roar"), scratch("cat_scratch");

class SkillRobocat : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const Approach approach = Approach::ToAll();
        const Vec3 home = approach.Place(restingPlace);
        SkillProp& cat = AddProp(*this, quietCat, home);
        cat.facing = approach.Facing();
        cat.atReset = [home](SkillProp& cat) {
            CalmDown(cat);
            cat.Leave(home, 0.75f, Ease::InSine);
        };
        PlayOneShotMiddle(takeOff);
        cat.MoveTo(approach.Place(hoverPlace), BattleSeconds(1), Ease::OutSine);
        co_await time.Scaled(1);

        PlayOneShotMiddle(roar);
        cat.SetLook(angryCat);
        cat.Squash({0.35f, 0.35f}, 0.3f);
        cat.tilt = -7;
        tween::To(cat, cat.tilt, 7, 0.06f).Yoyo();
        for (int i = 0; i < scratches; ++i) {
            co_await time.Scaled(0.33f);
            DamageRandomEnemy(cat, cast.Roll());
        }
        co_await time.Scaled(0.5f);

        CalmDown(cat);
        co_await time.Scaled(0.5f);

        PlayOneShotMiddle(landing);
        cat.Leave(home, BattleSeconds(1), Ease::InSine);
    }

    static void DamageRandomEnemy(SkillProp& cat, const SkillHit& hit) {
        const std::vector<EnemyRef> enemies = FindHittableEnemies();
        if (enemies.empty()) return;
        const EnemyRef& victim = enemies[RandomInt(0, static_cast<int>(enemies.size()))];
        PlayOneShotMiddle(scratch);
        cat.offset = (CenterOf(victim) - cat.GetPlace()).Flat() * pounce;
        tween::To(cat, cat.offset, {}, BattleSeconds(0.3f)).SetEase(Ease::InOutSine);
        ShowEffect(claws, CenterOf(victim));
        Damage(victim, hit);
    }

    static void CalmDown(SkillProp& cat) {
        tween::Kill(cat);
        cat.SetLook(quietCat);
        tween::To(cat, cat.tilt, 0, 0.3f);
        tween::To(cat, cat.offset, {}, 0.3f);
        tween::To(cat, cat.zoom, {1, 1}, 0.3f);
    }
};

const RegisteredPrefab registered("SkillRobocat", FurnishWith<SkillRobocat>);

}  // namespace
