#pragma once

#include <memory>
#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "framework/game_speed.h"
#include "records/skills/skills.h"

// What the skills' timelines are written with: hits, enemies and waits.

using EnemyRef = Ref<BattleUnitController>;

// --- Hits ---

struct SkillHit {
    IdleNumber damage;
    bool isCritical = false;

    SkillHit DividedBy(int parts) const { return {damage / Big(parts), isCritical}; }
};

// The soldier's luck at one moment. Both are percentages.
struct Criticals {
    IdleNumber critChance, critDmg;

    static Criticals OfSoldier();
    SkillHit Roll(IdleNumber damage) const;
};

// One firing of a skill.
struct SkillCast {
    std::shared_ptr<SkillInstance> skill;
    Criticals criticals;

    const SkillSO& Model() const { return *skill->GetModel(); }
    IdleNumber Damage() const;  // as it is now: an upgrade shows in the hits that follow
    SkillHit Roll() const { return criticals.Roll(Damage()); }
};

// A hit may kill the boss, and so reset every skill before it returns: let it be the last thing of its step.
void Damage(const EnemyRef& enemy, const SkillHit& hit);  // one that is gone takes nothing
void DamageAllEnemies(const SkillHit& hit);

// --- Enemies and places ---

std::vector<EnemyRef> FindHittableEnemies();  // in the order of their coming
int CountEnemiesInRange();
EnemyRef FindFirstEnemy(float leftOf);  // the first hittable one; none when that one is not there yet
EnemyRef FindNearestEnemy();            // to the soldier

Vec3 FeetOf(const EnemyRef& enemy);
Vec3 CenterOf(const EnemyRef& enemy);
Vec3 FindSoldierChest();
Vec3 FindNoTargetPlace();  // what is aimed at when nobody is there
Vec3 FindCrowd();          // on the road, amid the enemies: where what hits them all is seen to land
// How far that road reaches, for what comes down all over them.
struct CrowdedRoad {
    float left, right;
    float At(float share) const { return left + (right - left) * share; }  // 0: left, 1: right
};
CrowdedRoad FindCrowdedRoad();

// --- Waits ---

// The waits of one routine: a show of many steps ends on time at any frame rate, and before AUTO cuts it off.
class SkillTimeline {
public:
    Wait Scaled(float seconds) { return rhythm.Next(BattleSeconds(seconds)); }  // follows the game's speed
    Wait Fixed(float seconds) { return rhythm.Next(seconds); }

private:
    Rhythm rhythm;
};
