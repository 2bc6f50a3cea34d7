// It rains medals. They spin, clink on the road and on the enemies' heads, and bounce away.

#include "skills/skill_implementation.h"

namespace {

constexpr float skyHeight = FightPlace(0, 60).y;
constexpr float roadDepth = 1.2f;
constexpr float medalPause = 0.06f, fallSeconds = 0.65f, hopSeconds = 0.3f;

const PropLook medals[] = {
    {.drawing = "medal", .pieces = {{"gold", 4}}, .size = 1.4f},
    {.drawing = "medal", .pieces = {{"silver", 4}}, .size = 1.25f},
    {.drawing = "medal", .pieces = {{"bronze", 4}}, .size = 1.1f},
};
const SkillEffect ding = {"medal/ding", 4, 0.7f};
const SkillEffect bump = {
    .pictures = "medal/ding", .frames = 4, .size = 1.2f, .sparks = "icons/star", .sparkCount = 2};
const Sound fanfare("medal_fanfare"), jingle("medal_loop"), dingSound("medal_ding");

class SkillMedalStorm : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        co_await time.Scaled(0.5f);

        PlayOneShotMiddle(fanfare);
        PlayLoop(jingle);
        StartRoutine(Rain());
        for (int hit = 0; hit < cast.Model().repetitions; ++hit) {
            co_await time.Scaled(0.5f);
            PlayOneShotLow(dingSound);
            DamageAllEnemies(cast.Roll(), bump);
        }
        ResetSkill();
    }

    Routine Rain() {
        RandomSpread places;
        for (std::size_t count = 0;; ++count) {
            const Vec3 ground = {FindCrowdedRoad().At(places.Draw(0, 1)), RandomFloat(-roadDepth, roadDepth),
                                 0};
            SkillProp& medal =
                AddProp(*this, medals[count % std::size(medals)], {ground.x - 1, skyHeight, 0});
            medal.atReset = SkillProp::GoesOn;
            medal.spin = RandomFloat(-120, 120);
            medal.PopUp(0.15f);
            medal.MoveTo(ground, BattleSeconds(fallSeconds), Ease::InSine).OnComplete([&medal] {
                Hop(medal);
            });
            co_await Seconds(medalPause);
        }
    }

    static void Hop(SkillProp& medal) {
        ShowEffect(ding, medal.GetPlace());
        medal.FadeAway(hopSeconds);
        medal.JumpTo(medal.GetPlace() + Vec3{RandomFloat(-1, 1), 0, 0}, 1, 1, hopSeconds);
    }
};

const RegisteredPrefab registered("SkillMedalStorm", FurnishWith<SkillMedalStorm>);

}  // namespace
