// Crystals fall from the sky, and each bursts into a fan of beams: one for every enemy.

#include "skills/behaviours/missile_salvo.h"

namespace {

constexpr float beamSeconds = 0.5f;

const PropLook crystal = {
    .drawing = "prism", .pieces = {{"missile"}}, .gait = PropLook::Pointing, .size = 0.85f};
const PropLook beamLook = {"prism", {{"beam"}}, PropLook::Plain, draw_order::bullets - 1};
const SkillEffect burst = {.pictures = "prism/burst",
                           .frames = 5,
                           .order = draw_order::units,
                           .sparks = "effects/sparkle",
                           .sparkCount = 7};
const SkillEffect glitter = {"prism/hit", 4, 0.9f};
const Sound incoming("prism_incoming"), chime("prism_burst");

class SkillCaronteLDM : public MissileSalvo {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        PlayOneShotLow(incoming);
        for (const Vec2 place : landPositions) {
            Launch(crystal, FindLanding(place), 1.5f, 0.35f, [this, cast](Vec3 place) {
                const SkillHit hit = cast.Roll();
                PlayOneShotMiddle(chime);
                ShowEffect(burst, place);
                for (const EnemyRef& enemy : FindHittableEnemies()) StartLasers(place, enemy, hit);
            });
            co_await time.Fixed(0.13f);
        }
    }

    // The beam's tail runs up to its head, and then the enemy is hit.
    void StartLasers(Vec3 from, const EnemyRef& enemy, const SkillHit& hit) {
        SkillProp& beam = AddProp(*this, beamLook, from);
        beam.atReset = SkillProp::GoesOn;
        beam.everyFrame = [to = CenterOf(enemy)](SkillProp& beam) {
            beam.StretchBetween(beam.GetPlace(), to);
        };
        beam.everyFrame(beam);
        beam.Strike(beam.MoveTo(CenterOf(enemy), beamSeconds, Ease::Linear), [enemy, hit](Vec3 place) {
            ShowEffect(glitter, place);
            Damage(enemy, hit);
        });
    }
};

const RegisteredPrefab registered("SkillCaronteLDM", FurnishWith<SkillCaronteLDM>);

}  // namespace
