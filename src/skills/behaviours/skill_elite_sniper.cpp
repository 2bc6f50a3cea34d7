// Snipers on the roofs. For each of them, there is a glint and a mark that turns and locks onto an enemy, and
// then a shot.

#include <array>

#include "skills/skill_implementation.h"

namespace {

constexpr std::array shotPoints = {FightPlace(380, 290), FightPlace(190, 330), FightPlace(520, 265),
                                   FightPlace(270, 260), FightPlace(450, 350)};
constexpr float timeToShot = 0.8f;
constexpr Vec3 aboveFeet = {0, 0.75f, 0};
constexpr float firstSize = 0.2f, lockedSize = 0.42f;

const PropLook markLook = {"sniper", {{"mark"}}};
const PropLook glintLook = {
    .drawing = "sniper", .pieces = {{"glint"}}, .order = draw_order::aircraft, .size = 0.7f};
const PropLook bulletLook = {"sniper", {{"bullet"}}};
const SkillEffect impact = {
    .pictures = "sniper/hit", .frames = 4, .size = 1.3f, .sparks = "effects/sparkle", .sparkCount = 5};
const Sound aimSound("sniper_aim"), shotSound("sniper_shot"), reload("weapon_reload");

class SkillEliteSniper : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        const SkillHit hit = cast.Roll();
        const std::vector<EnemyRef> enemies = FindHittableEnemies();
        if (enemies.empty()) co_return;
        std::copy_n(enemies.begin(), std::min(enemies.size(), enemiesMarked.size()), enemiesMarked.begin());

        for (std::size_t i = 0; i < shotPoints.size(); ++i) {
            if (enemiesMarked[i]) Aim(shotPoints[i], enemiesMarked[i], hit);
            co_await time.Fixed(0.125f);
        }
        PlayOneShotMiddle(reload);
    }

    // A sniper that is already aiming still fires after a reset.
    void Aim(Vec3 shotPoint, const EnemyRef& target, const SkillHit& hit) {
        const float seconds = BattleSeconds(timeToShot);
        PlayOneShotLow(aimSound);
        SkillProp& glint = AddProp(*this, glintLook, shotPoint);
        glint.spin = 160;
        glint.PopUp(seconds);

        SkillProp& mark = AddProp(*this, markLook, FeetOf(target) + aboveFeet);
        mark.atReset = SkillProp::GoesOnUnseen;
        mark.everyFrame = [target](SkillProp& mark) {
            if (target) mark.SetPlace(FeetOf(target) + aboveFeet);
        };
        mark.alpha = 0;
        mark.tilt = 135;
        mark.zoom = {firstSize, firstSize};
        tween::To(mark, mark.alpha, 1, 0.15f);
        tween::To(mark, mark.tilt, 0, seconds).SetEase(Ease::OutBack);
        tween::To(mark.GetObject(), mark.zoom, {lockedSize, lockedSize}, seconds)
            .OnComplete([=, &mark, glint = Ref<SkillProp>(glint)] {
                if (glint) glint->FadeAway(0.15f);
                mark.FadeAway(BattleSeconds(0.1f) + 0.25f);
                if (!target) return;
                PlayOneShotMiddle(shotSound);
                FireBullet({bulletLook, impact, 0.15f}, shotPoint, target, hit);
            });
    }

    void ResetSkill() override {
        ISkillImplementation::ResetSkill();
        enemiesMarked = {};
    }

    // If there are fewer enemies than snipers, the remaining snipers keep their targets from last time.
    std::array<EnemyRef, shotPoints.size()> enemiesMarked;
};

const RegisteredPrefab registered("SkillEliteSniper", FurnishWith<SkillEliteSniper>);

}  // namespace
