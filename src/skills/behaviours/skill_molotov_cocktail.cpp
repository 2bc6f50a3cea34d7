// Burning bottles fly in a high arc, and fire leaps up where they break.

#include "battle/map/dynamic_map_action.h"
#include "skills/behaviours/throw.h"
#include "skills/skill_implementation.h"

namespace {

constexpr float shotFrequency = 0.6f, throwHeight = 2;
constexpr float inFront = 0.06f;      // below the enemy's feet, so that the fire is drawn in front of him
constexpr float lowestFire = -0.76f;  // just in front of a blockade, and still above the bar below the fight
constexpr Vec3 spills[] = {{1.7f, 0.5f, 0}, {2.6f, -0.4f, 0}};

const PropLook bottle = {.drawing = "molotov", .pieces = {{"bottle", 2}}, .shadow = 0.8f};
const SkillEffect fire = {.pictures = "molotov/fire",
                          .frames = 6,
                          .order = draw_order::units,
                          .sparks = "effects/ember",
                          .sparkCount = 12,
                          .secondsEach = 0.1f};
const SkillEffect spill = {
    .pictures = "molotov/fire", .frames = 6, .size = 0.55f, .order = draw_order::units, .secondsEach = 0.13f};
const Sound breaking("molotov_break");

class SkillMolotovCocktail : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const IdleNumber damage = cast.Damage();
        for (int i = 0; i < cast.Model().repetitions; ++i) {
            const EnemyRef target = FindNearestEnemy();
            const float feet = target ? FeetOf(target).y : FindNoTargetPlace().y;
            const float ground = std::max(feet - inFront, lowestFire);
            ThrowSequence(*this, {bottle, FindSoldierChest(), FindLandingPlace(), throwHeight},
                          [cast, damage, ground](Vec3 place) {
                              Ignite({place.x, ground, 0});
                              DamageAllEnemies(cast.criticals.Roll(damage));
                          });
            co_await time.Scaled(shotFrequency);
        }
    }

    static void Ignite(Vec3 ground) {
        PlayOneShotMiddle(breaking);
        ScrollWithGround(ShowEffect(fire, ground));
        for (const Vec3 shift : spills) ScrollWithGround(ShowEffect(spill, ground + shift));
        LeaveScorch(ground, 1.2f);
    }
};

const RegisteredPrefab registered("SkillMolotovCocktail", FurnishWith<SkillMolotovCocktail>);

}  // namespace
