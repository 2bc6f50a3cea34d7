// Little round robots pop up around the soldier and wave. One by one, they turn red, run to the enemies, and
// explode.

#include "skills/skill_implementation.h"

namespace {

constexpr int friendCount = 4;
constexpr float ringStep = 360.0f / friendCount - 1, firstAngle = 20;  // degrees
constexpr float ringRadius = 2.1f;
constexpr float runSeconds = 0.75f;
constexpr Vec3 aboveNobody = {0, 2, 0};

const PropLook calm = {
    .drawing = "napalm", .pieces = {{"calm"}}, .gait = PropLook::Flying, .order = draw_order::aircraft};
const PropLook angry = {.drawing = "napalm", .pieces = {{"angry", 2}}, .size = 1.1f};
const SkillEffect poof = {"napalm/poof", 4};
const SkillEffect blast = {.pictures = "napalm/blast",
                           .frames = 6,
                           .size = 1.2f,
                           .order = draw_order::units,
                           .sparks = "effects/ember",
                           .sparkCount = 12};
const Sound hello("friend_pop"), alert("friend_alert"), blastSound("napalm_blast");

class SkillNapalmFriends : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const IdleNumber damage = cast.Damage();
        std::vector<SkillProp*> friends;
        for (int i = 0; i < friendCount; ++i) {
            friends.push_back(&PopUp(firstAngle + ringStep * static_cast<float>(i)));
            co_await time.Scaled(0.3f);
        }
        co_await time.Scaled(1);

        for (SkillProp* runner : friends) {
            runner->Strike(GoToExplode(*runner), [cast, damage](Vec3 place) {
                PlayOneShotMiddle(blastSound);
                ShowEffect(blast, place);
                ShakeCamera(0.15f, 2, 5);
                DamageAllEnemies(cast.criticals.Roll(damage));
            });
            co_await time.Scaled(1);
        }
    }

    SkillProp& PopUp(float angle) {
        const Vec3 ring =
            Vec3{std::cos(angle * radiansPerDegree), std::sin(angle * radiansPerDegree), 0} * ringRadius;
        SkillProp& bot = AddProp(*this, calm, FindSoldierChest() + ring);
        bot.everyFrame = [ring](SkillProp& bot) { bot.SetPlace(FindSoldierChest() + ring); };
        bot.atReset = [](SkillProp& bot) {
            ShowEffect(poof, bot.GetPlace());
            bot.FadeAway(0.1f);
        };
        PlayOneShotMiddle(hello);
        ShowEffect(poof, bot.GetPlace());
        bot.PopUp(0.3f);
        bot.tilt = -12;
        tween::To(bot, bot.tilt, 12, 0.22f).SetEase(Ease::InOutSine).Yoyo();
        return bot;
    }

    // Sends a robot to the first enemy or, if no enemy is near enough, to an empty place.
    static Tween GoToExplode(SkillProp& bot) {
        PlayOneShotLow(alert);
        bot.everyFrame = {};
        bot.SetLook(angry);
        bot.Squash({0.5f, 0.5f}, 0.3f);
        const Vec3 nobody = FindNoTargetPlace();
        if (const EnemyRef target = FindFirstEnemy(nobody.x))
            return bot.MoveTo(FeetOf(target), runSeconds, Ease::InQuad);
        return bot.MoveTo(nobody + aboveNobody, BattleSeconds(runSeconds), Ease::InCubic);
    }
};

const RegisteredPrefab registered("SkillNapalmFriends", FurnishWith<SkillNapalmFriends>);

}  // namespace
