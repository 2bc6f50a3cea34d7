// A plane passes, then a hush, then its one bomb. The ultimate is the same in gold.

#include "skills/behaviours/air_strike.h"

namespace {

struct Bomber {
    PropLook plane, bomb;
    SkillEffect blast;
    Sound planeSound, blastSound;
    float scorch, shake;
};

const Bomber plain = {
    {"bomber", {{"body"}, {"prop", 2}}, PropLook::Flying, draw_order::aircraft, 1, 3.4f, Vec2{-200, 10}},
    {"bomber", {{"bomb"}}, PropLook::Plain, draw_order::bullets, 1, 1.4f},
    {"bomber/blast", 6, 1.15f, draw_order::aircraft, "effects/ember", 16},
    Sound("plane_pass"),
    Sound("bomb_blast"),
    1.7f,
    3,
};

const Bomber golden = {
    {"ultimate", {{"jet", 2}, {"body"}}, PropLook::Flying, draw_order::aircraft, 1.3f, 5},
    {"ultimate", {{"bomb"}}, PropLook::Plain, draw_order::bullets, 1.1f, 2.4f},
    {"ultimate/blast", 6, 1.3f, draw_order::aircraft, "icons/star", 28, 0.13f},
    Sound("ultimate_pass"),
    Sound("ultimate_blast"),
    2.8f,
    6,
};

class SkillAirBombardier : public AirStrike {
public:
    explicit SkillAirBombardier(const Bomber& bomber = plain) : bomber(bomber) {}

private:
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        FlyOver(bomber.plane, bomber.planeSound, 1.15f);
        co_await time.Scaled(1.25f);

        DropBomb(bomber.bomb, 0.8f, [this, hit = cast.Roll()](Vec3 ground) {
            PlayOneShotMiddle(bomber.blastSound);
            ShowEffect(bomber.blast, ground);
            LeaveScorch(ground, bomber.scorch);
            ShakeCamera(0.5f, bomber.shake, 6);
            DamageAllEnemies(hit);
        });
    }

    const Bomber& bomber;
};

class UltimateAirStrike : public SkillAirBombardier {
public:
    UltimateAirStrike() : SkillAirBombardier(golden) {}
};

const RegisteredBehaviour<SkillAirBombardier> registered("SkillAirBombardier");
const RegisteredBehaviour<UltimateAirStrike> ultimate("UltimateAirStrike");

}  // namespace
