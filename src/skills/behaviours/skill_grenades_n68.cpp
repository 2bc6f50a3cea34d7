// Grenades bounce down the road. The farther they fly, the more often they bounce.

#include "skills/behaviours/throw.h"
#include "skills/skill_implementation.h"

namespace {

constexpr float shotFrequency = 0.4f;
constexpr float twoJumps = FightPlace(560, 0).x, threeJumps = FightPlace(820, 0).x;
constexpr Vec3 overHead = {0, 1, 0}, atFeet = {0, -1.15f, 0};

const PropLook grenade = {.drawing = "grenade", .pieces = {{"body"}}, .shadow = 0.8f};
const SkillEffect blast = {
    .pictures = "grenade/blast", .frames = 6, .size = 1.15f, .sparks = "effects/ember", .sparkCount = 7};
const Sound blastSound("grenade_blast");

class SkillGrenadesN68 : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const IdleNumber damage = cast.Damage();
        for (int i = 0; i < cast.Model().repetitions; ++i) {
            const Vec3 to = FindLandingPlace(atFeet);
            const int bounces = to.x > threeJumps ? 3 : to.x > twoJumps ? 2 : 1;
            const ThrowArc flight = {grenade, FindSoldierChest() + overHead, to, 1, bounces};
            SkillProp& prop = ThrowSequence(*this, flight, [cast, damage](Vec3 place) {
                PlayOneShotHigh(blastSound);
                ShowEffect(blast, place);
                LeaveScorch(place, 0.8f);
                DamageAllEnemies(cast.criticals.Roll(damage));
            });
            tween::To(prop, prop.zoom, {1.25f, 0.8f}, 0.08f).Yoyo();
            co_await time.Scaled(shotFrequency);
        }
    }
};

const RegisteredPrefab registered("SkillGrenadesN68", FurnishWith<SkillGrenadesN68>);

}  // namespace
