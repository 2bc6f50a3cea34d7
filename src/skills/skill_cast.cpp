#include "skills/skill_cast.h"

#include <algorithm>

#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "records/player/player_unit.h"
#include "stats/skill_damage.h"

namespace {

// Keeps blasts away from the soldier and from the edge of the screen.
constexpr float nearestCrowd = FightPlace(620, 0).x, farthestCrowd = FightPlace(880, 0).x;
constexpr float leftmostBlast = FightPlace(490, 0).x, rightmostBlast = FightPlace(1000, 0).x;
constexpr float elbowRoom = 2.2f;  // how far the crowded road extends past the outermost enemies

}  // namespace

// --- Hits ---

Criticals Criticals::OfSoldier() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier || !soldier->playerModelSO->criticalChanceInstance) return {};
    const PlayerUnitModelSO& strength = *soldier->playerModelSO;
    return {strength.criticalChanceInstance->CurrentValue, strength.criticalDamageInstance.CurrentValue};
}

SkillHit Criticals::Roll(IdleNumber damage) const {
    const bool isCritical = critChance.ToDouble() >= RandomFloat(0, 100);
    return {isCritical ? damage * Percent(critDmg) : damage, isCritical};
}

IdleNumber SkillCast::Damage() const { return GetTotalDamageAmount(*skill); }

void Damage(const EnemyRef& enemy, const SkillHit& hit) {
    if (enemy) enemy->TakeDamage(hit.damage, hit.isCritical);
}

void DamageAllEnemies(const SkillHit& hit) {
    for (const EnemyRef& enemy : FindHittableEnemies()) Damage(enemy, hit);
}

// --- Enemies and places ---

std::vector<EnemyRef> FindHittableEnemies() {
    const auto* spawner = Singleton<SpawnManager>::get();
    return spawner ? spawner->CurrentSpawnedEnemies() : std::vector<EnemyRef>();
}

int CountEnemiesInRange() {
    const auto* spawner = Singleton<SpawnManager>::get();
    return spawner ? spawner->GiveAvailableEnemiesCountToAttack() : 0;
}

EnemyRef FindFirstEnemy(float leftOf) {
    const std::vector<EnemyRef> enemies = FindHittableEnemies();
    return !enemies.empty() && FeetOf(enemies.front()).x < leftOf ? enemies.front() : nullptr;
}

EnemyRef FindNearestEnemy() {
    const auto* spawner = Singleton<SpawnManager>::get();
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!spawner || !soldier) return nullptr;
    return spawner->GiveFirstAvailableEnemyToAttack(soldier->GetObject().GetWorldPosition());
}

Vec3 FeetOf(const EnemyRef& enemy) {
    // Not the place of the enemy's own object: for a blockade, that is far below the street.
    return enemy->entityCenterPosition->GetParent()->GetWorldPosition();
}

Vec3 CenterOf(const EnemyRef& enemy) { return enemy->entityCenterPosition->GetWorldPosition(); }

Vec3 FindSoldierChest() {
    const AllyController* soldier = PlayerBattleManager::GetSoldier();
    return soldier ? soldier->showParticlesPosition->GetWorldPosition() : soldierPlace;
}

Vec3 FindNoTargetPlace() {
    const auto* spawner = Singleton<SpawnManager>::get();
    return spawner && spawner->noTargetPosition ? spawner->noTargetPosition->GetWorldPosition() : Vec3();
}

Vec3 FindCrowd() {
    const std::vector<EnemyRef> enemies = FindHittableEnemies();
    if (enemies.empty()) return {(nearestCrowd + farthestCrowd) / 2, 0, 0};
    float sum = 0;
    for (const EnemyRef& enemy : enemies) sum += FeetOf(enemy).x;
    return {std::clamp(sum / static_cast<float>(enemies.size()), nearestCrowd, farthestCrowd), 0, 0};
}

CrowdedRoad FindCrowdedRoad() {
    const std::vector<EnemyRef> enemies = FindHittableEnemies();
    if (enemies.empty()) return {nearestCrowd, farthestCrowd};
    const auto [first, last] =
        std::ranges::minmax(enemies, {}, [](const EnemyRef& it) { return FeetOf(it).x; });
    return {std::clamp(FeetOf(first).x - elbowRoom, leftmostBlast, nearestCrowd),
            std::clamp(FeetOf(last).x + elbowRoom, nearestCrowd, rightmostBlast)};
}
