// The hero throws alarm clocks, five at a time, for as long as the fight lasts. Each one rings, and hurts the
// enemies near it.

#include "skills/behaviours/throw.h"
#include "skills/skill_implementation.h"
#include "stats/owned_effects_manager.h"

namespace {

constexpr int repetitions = 5;
constexpr float shotFrequency = 0.5f;
constexpr float radiusDamage = 2.5f;

const PropLook alarmClock = {.drawing = "countdown", .pieces = {{"bomb", 2}}, .size = 0.85f, .shadow = 0.8f};
const SkillEffect blast = {"countdown/blast", 6, 0.8f};
const Sound ring("clock_ring");

class UniqueSkill_FinalCountdown : public IUniqueSkillImplementation {
    Routine ExecuteSkillSequence() override {
        SkillTimeline time;
        while (const auto* totals = Singleton<OwnedEffectsManager>::get()) {
            const IdleNumber damage = totals->CalculateTotalAttackOwnedAndEquippedEffect(true) *
                                      uniqueSkillModel->uniqueSkillMultiplier;
            for (int i = 0; i < repetitions; ++i) {
                const Criticals criticals = Criticals::OfSoldier();
                ThrowSequence(*this, {alarmClock, FindSoldierChest(), FindLandingPlace(), 2},
                              [=](Vec3 place) { Explode(place, criticals.Roll(damage)); });
                co_await time.Scaled(shotFrequency);
            }
            co_await time.Fixed(static_cast<float>(uniqueSkillModel->cooldownSeconds));
        }
    }

    static void Explode(Vec3 place, const SkillHit& hit) {
        PlayOneShotMiddle(ring);
        ShowEffect(blast, place);
        for (const EnemyRef& enemy : FindHittableEnemies()) {
            if (enemy && (FeetOf(enemy) - place).Length() <= radiusDamage) Damage(enemy, hit);
        }
    }
};

const RegisteredPrefab registered("UniqueSkill_FinalCountdown", FurnishWith<UniqueSkill_FinalCountdown>);

}  // namespace
