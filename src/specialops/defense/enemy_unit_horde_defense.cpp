#include "specialops/defense/enemy_unit_horde_defense.h"

#include "battle/weapons/auto_attack_implementation.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "records/visuals/figure_animations.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/run/field.h"
#include "visuals/enemy_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float shortestWalk = 3, longestWalk = 3.7f;  // seconds between two stumbles
constexpr float spitHeight = 2;
constexpr int missingSpits = 2;
constexpr Vec2 missBy = {1.5f, 0.75f};

const Sound biteSound("zombie_bite"), spitSound("zombie_spit");

const RegisteredPrefab defenseZombie("defense_zombie", FurnishWith<EnemyUnitHordeDefense>);

}  // namespace

void EnemyUnitHordeDefense::Update() {
    if (!IsAwake() || strike.IsRunning()) return;
    const Vec2 place = PlaceOf(*this);
    SetDirection(-place.x);
    if (Distance(place, targetAttackPosition) <= enemyModelSO->stopDistanceToPlayer) {
        strike = StartRoutine(AutoAttack());
        return;
    }
    enemyAnimationExecutor->Run(Force::No);
    if (secondsToStumble <= 0) secondsToStumble = RandomFloat(shortestWalk, longestWalk);
    secondsToStumble -= Now().frameSeconds;
    if (secondsToStumble <= 0) enemyAnimationExecutor->Stumble();
    GetObject().position =
        OnGround(MoveTowards(place, targetAttackPosition, speedEnemy * Now().frameSeconds));
}

Routine EnemyUnitHordeDefense::AutoAttack() {
    enemyAnimationExecutor->Idle(Force::No);
    enemyAnimationExecutor->Attack();
    co_await Seconds(enemyModelSO->ModularZombieAnimationSO->RangedAttackAnimDelay);
    if (enemyModelSO->IsRanged) {
        Spit();
    } else {
        PlayOneShotLow(biteSound);
        GetDefense().DamageBase(atk);
    }
    co_await Seconds(enemyModelSO->AttackSpeed);
}

// Spits three gobs, but only one of them does damage.
void EnemyUnitHordeDefense::Spit() {
    PlayOneShotLow(spitSound);
    for (int i = 0; i < missingSpits; ++i) {
        SpawnProjectile().AttackPosition(
            {RandomFloat(-missBy.x, missBy.x), RandomFloat(-missBy.y, missBy.y), 0}, spitHeight);
    }
    HordeDefenseManager& run = GetDefense();
    AutoAttackImplementation& gob = SpawnProjectile();
    gob.OnLanded.Add(run, &HordeDefenseManager::DamageBase);
    gob.AttackBaseHordeDefense(&run.GetBase(), spitHeight, atk);
}
