// Eight missiles come down in quick succession, and each one hits all enemies.

#include "skills/behaviours/missile_salvo.h"

namespace {

const PropLook missile = {.drawing = "barrage",
                          .pieces = {{"missile"}},
                          .gait = PropLook::Pointing,
                          .size = 0.9f,
                          .exhaust = Vec2{-150, 0}};
const SkillEffect blast = {.pictures = "barrage/blast",
                           .frames = 6,
                           .size = 1.1f,
                           .order = draw_order::units,
                           .sparks = "effects/ember",
                           .sparkCount = 5};
const Sound incoming("missiles_incoming"), blastSound("missile_blast");

class SkillASM : public MissileSalvo {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        PlayOneShotLow(incoming);
        for (const Vec2 place : landPositions) {
            Launch(missile, FindLanding(place), 4, 0.5f, [cast](Vec3 place) {
                PlayOneShotMiddle(blastSound);
                ShowEffect(blast, place);
                LeaveScorch(place, 0.9f);
                DamageAllEnemies(cast.Roll());
            });
            co_await time.Scaled(0.135f);
        }
    }
};

const RegisteredPrefab registered("SkillASM", FurnishWith<SkillASM>);

}  // namespace
