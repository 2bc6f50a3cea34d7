// A black jet hovers and fires missiles. They climb, pause for a moment, and dive at the first enemy.

#include "skills/behaviours/approach.h"
#include "skills/skill_implementation.h"

namespace {

constexpr int salvoes = 3, missilesEach = 3;
constexpr Vec3 firingPlace = Approach::rearBerth, highUp = FightPlace(0, 230);
constexpr float shotDistance = FightPlace(1060, 0).x;
constexpr Vec3 climb = {-1.5f, 4, 0};
constexpr Vec2 bays[missilesEach] = {{-90, 90}, {40, 110}, {170, 70}};

const PropLook falcon = {.drawing = "falcon",
                         .pieces = {{"jet", 2}, {"body"}},
                         .gait = PropLook::Flying,
                         .order = draw_order::aircraft,
                         .size = 0.64f,
                         .shadow = 2.6f};
const PropLook missile = {.drawing = "falcon",
                          .pieces = {{"missile"}},
                          .gait = PropLook::Pointing,
                          .size = 0.8f,
                          .exhaust = Vec2{-110, 0}};
const SkillEffect blast = {
    .pictures = "falcon/blast", .frames = 6, .size = 1.05f, .sparks = "effects/sparkle", .sparkCount = 6};
const Sound cry("falcon_cry"), launch("missile_launch"), blastSound("falcon_blast");

class SkillShadowFalcon : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const Vec3 home = LeftOfScreen(highUp, 2.6f);
        SkillProp& jet = AddProp(*this, falcon, home);
        jet.atReset = SkillProp::LeavesFor(home, 0.85f);
        jet.MoveTo(firingPlace, BattleSeconds(1.5f));
        PlayOneShotMiddle(cry);
        co_await time.Scaled(1.5f);

        for (int salvo = 0; salvo < salvoes; ++salvo) {
            for (const Vec2 bay : bays) {
                if (const EnemyRef target = FindFirstEnemy(shotDistance)) {
                    jet.Squash({0.04f, -0.07f}, 0.25f);
                    Launch(jet.FindPoint(bay), target, cast.Roll());
                }
                co_await time.Scaled(0.3f);
            }
            co_await time.Scaled(2);
        }
        co_await time.Scaled(0.5f);
        jet.Leave(home, BattleSeconds(1.25f));
    }

    // The missile dives at the place where its target was when it was launched.
    void Launch(Vec3 bay, const EnemyRef& target, const SkillHit& hit) {
        PlayOneShotLow(launch);
        SkillProp& prop = AddProp(*this, missile, bay);
        prop.tilt = climb.Flat().Angle();
        prop.PopUp(0.15f);
        prop.MoveTo(bay + climb, 0.75f, Ease::OutCubic).OnComplete([=, &prop, aim = CenterOf(target)] {
            prop.Strike(prop.MoveTo(aim, 0.5f, Ease::InCubic), [=](Vec3 place) {
                PlayOneShotImpacts(blastSound);
                ShowEffect(blast, place);
                Damage(target, hit);
            });
        });
    }
};

const RegisteredPrefab registered("SkillShadowFalcon", FurnishWith<SkillShadowFalcon>);

}  // namespace
