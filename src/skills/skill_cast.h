#pragma once

#include <memory>
#include <vector>

#include "battle/units/battle_unit_controller.h"
#include "framework/game_speed.h"
#include "records/skills/skills.h"

// The tools for writing the timelines of skills: hits, enemies and waits.

using EnemyRef = Ref<BattleUnitController>;

// --- Hits ---

struct SkillHit {
    IdleNumber damage;
    bool isCritical = false;

    SkillHit DividedBy(int parts) const { return {damage / Big(parts), isCritical}; }
};

// The soldier's critical chance and damage at one moment, in percent.
struct Criticals {
    IdleNumber critChance, critDmg;

    static Criticals OfSoldier();
    SkillHit Roll(IdleNumber damage) const;
};

// One use of a skill.
struct SkillCast {
    std::shared_ptr<SkillInstance> skill;
    Criticals criticals;

    const SkillSO& Model() const { return *skill->GetModel(); }
    IdleNumber Damage() const;  // the current damage: an upgrade affects the hits that follow
    SkillHit Roll() const { return criticals.Roll(Damage()); }
};

// A hit may kill the boss, which resets every skill before these functions return. So the hit should be the
// last thing in its step.
void Damage(const EnemyRef& enemy, const SkillHit& hit);  // does nothing if the enemy is gone
void DamageAllEnemies(const SkillHit& hit);

// --- Enemies and places ---

std::vector<EnemyRef> FindHittableEnemies();  // in the order in which they appeared
int CountEnemiesInRange();
EnemyRef FindFirstEnemy(float leftOf);  // the first hittable enemy, or null if it is to the right of `leftOf`
EnemyRef FindNearestEnemy();            // to the soldier

Vec3 FeetOf(const EnemyRef& enemy);
Vec3 CenterOf(const EnemyRef& enemy);
Vec3 FindSoldierChest();
Vec3 FindNoTargetPlace();  // where to aim if there is no enemy
Vec3 FindCrowd();          // on the road amid the enemies, for blasts that hit all of them
// The part of the road on which the enemies are, for skills that rain down on all of them.
struct CrowdedRoad {
    float left, right;
    float At(float share) const { return left + (right - left) * share; }  // 0: left, 1: right
};
CrowdedRoad FindCrowdedRoad();

// --- Waits ---

// Waits between the steps of a routine. They keep a long show on time at any frame rate, so that it ends
// before AUTO cuts it off.
class SkillTimeline {
public:
    Wait Scaled(float seconds) { return rhythm.Next(BattleSeconds(seconds)); }  // follows the game's speed
    Wait Fixed(float seconds) { return rhythm.Next(seconds); }

private:
    Rhythm rhythm;
};
