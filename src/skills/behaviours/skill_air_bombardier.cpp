// A plane passes, and after a moment of silence its only bomb falls. The ultimate does the same, with a
// golden plane.

#include "skills/behaviours/air_strike.h"
#include "skills/ultimate_skill_manager.h"

namespace {

struct Bomber {
    PropLook plane, bomb;
    SkillEffect blast;
    Sound planeSound, blastSound;
    float scorch, shake;
};

const Bomber plain = {.plane = {.drawing = "bomber",
                                .pieces = {{"body"}, {"prop", 2}},
                                .gait = PropLook::Flying,
                                .order = draw_order::aircraft,
                                .shadow = 3.4f,
                                .exhaust = Vec2{-200, 10}},
                      .bomb = {.drawing = "bomber", .pieces = {{"bomb"}}, .shadow = 1.4f},
                      .blast = {.pictures = "bomber/blast",
                                .frames = 6,
                                .size = 1.15f,
                                .order = draw_order::aircraft,
                                .sparks = "effects/ember",
                                .sparkCount = 16},
                      .planeSound = Sound("plane_pass"),
                      .blastSound = Sound("bomb_blast"),
                      .scorch = 1.7f,
                      .shake = 3};

const Bomber golden = {.plane = {.drawing = "ultimate",
                                 .pieces = {{"jet", 2}, {"body"}},
                                 .gait = PropLook::Flying,
                                 .order = draw_order::aircraft,
                                 .size = 1.3f,
                                 .shadow = 5},
                       .bomb = {.drawing = "ultimate", .pieces = {{"bomb"}}, .size = 1.1f, .shadow = 2.4f},
                       .blast = {.pictures = "ultimate/blast",
                                 .frames = 6,
                                 .size = 1.3f,
                                 .order = draw_order::aircraft,
                                 .sparks = "icons/star",
                                 .sparkCount = 28,
                                 .secondsEach = 0.13f},
                       .planeSound = Sound("ultimate_pass"),
                       .blastSound = Sound("ultimate_blast"),
                       .scorch = 2.8f,
                       .shake = 6};

class SkillAirBombardier : public AirStrike {
public:
    explicit SkillAirBombardier(const Bomber& bomber = plain) : bomber(bomber) {}

private:
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        FlyOver(bomber.plane, bomber.planeSound, 1.15f);
        co_await time.Scaled(1.25f);

        DropBomb(bomber.bomb, 0.8f, [this, hit = cast.Roll()](Vec3 ground) {
            Land();
            PlayOneShotMiddle(bomber.blastSound);
            ShowEffect(bomber.blast, ground);
            LeaveScorch(ground, bomber.scorch);
            ShakeCamera(0.5f, bomber.shake, 6);
            DamageAllEnemies(hit);
        });
    }

    virtual void Land() {}

    const Bomber& bomber;
};

class UltimateAirStrike : public SkillAirBombardier {
public:
    UltimateAirStrike() : SkillAirBombardier(golden) {}

private:
    void Land() override {
        if (auto* ultimate = Singleton<UltimateSkillManager>::get()) ultimate->SpendCharge();
    }
};

const RegisteredPrefab registered("SkillAirBombardier", FurnishWith<SkillAirBombardier>);
const RegisteredPrefab ultimate("UltimateAirStrike", FurnishWith<UltimateAirStrike>);

}  // namespace
