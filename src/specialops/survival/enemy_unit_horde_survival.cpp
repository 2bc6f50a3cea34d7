// A zombie of a survival run: it hunts the soldier, walks around walls, and keeps apart from other zombies.

#include <algorithm>
#include <cmath>

#include "battle/weapons/auto_attack_implementation.h"
#include "engine/clock.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/survival/horde_survival_manager.h"
#include "visuals/enemy_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float avoidanceRadius = 1, bodyRadius = 0.5f, wallCollisionRadius = 0.5f;
// Pushes grow and fade over about this time. If they came at once, the crowd would tremble.
constexpr float pushSeconds = 0.125f;
constexpr float leastTurn = 0.3f;
constexpr float spitHeight = 2;

const Sound biteSound("zombie_bite"), spitSound("zombie_spit");

class EnemyUnitHordeSurvival : public HordeEnemyUnit {
public:
    void Update() override {
        if (!IsAwake()) return enemyAnimationExecutor->Idle(Force::No);
        const Vec2 place = GetObject().position.Flat(), way = FindSoldier() - place;
        const float distance = way.Length();
        if (std::abs(way.x) > leastTurn) SetDirection(way.x);
        if (distance <= GetReach() && !strike.IsRunning()) strike = StartRoutine(AutoAttack());
        if (distance > enemyModelSO->stopDistanceToPlayer) {
            Move(place, way * (1 / distance));
        } else if (!isStriking) {
            enemyAnimationExecutor->Idle(Force::No);
        }
    }

    // A blow hits after half of `AttackSpeed`, if the soldier is still within reach.
    Routine AutoAttack() override {
        isStriking = true;
        enemyAnimationExecutor->Attack();
        if (enemyModelSO->IsRanged) {
            SpawnProjectile().AttackPosition(OnGround(FindSoldier()), spitHeight);
            PlayOneShotLow(spitSound);
        }
        co_await Seconds(enemyModelSO->AttackSpeed / 2);
        if (Distance(PlaceOf(*this), FindSoldier()) <= GetReach() && !GetRun().IsImmune()) {
            if (!enemyModelSO->IsRanged) PlayOneShotLow(biteSound);
            GetSurvival().DamagePlayer(atk);
        }
        co_await Seconds(enemyModelSO->AttackSpeed / 2);
        isStriking = enemyAnimationExecutor->IsRunning = false;
        co_await Seconds(enemyModelSO->AttackSpeed / 2);
    }

private:
    static Vec2 FindSoldier() { return GetRun().startingCharacter->GetObject().position.Flat(); }
    float GetReach() const { return enemyModelSO->stopDistanceToPlayer + enemyModelSO->stopDistanceOffset; }

    // A zombie that the crowd pushes forward runs up to twice as fast, so nobody can escape the crowd forever
    // by just walking.
    void Move(Vec2 place, Vec2 toSoldier) {
        if (!isStriking || !strike.IsRunning()) enemyAnimationExecutor->Run(Force::No);
        const float seconds = Now().frameSeconds;
        push = push + (FindPush(place) - push) * std::min(seconds / pushSeconds, 1.0f);
        const SurvivalGround& ground = GetSurvival().GetGround();
        heading = ground.Slide(place, toSoldier + push, wallCollisionRadius, heading);
        GetObject().position = OnGround(ground.KeepInside(place + heading * (speedEnemy * seconds)));
    }

    // Returns the direction away from zombies that are too close.
    static Vec2 FindPush(Vec2 place) {
        constexpr float reach = avoidanceRadius + bodyRadius;
        Vec2 sum;
        for (const auto& other : GetRun().GetEnemies().HordeDefenseEnemiesList) {
            const Vec2 away = place - other->GetObject().position.Flat();
            if (away.x * away.x + away.y * away.y < reach * reach) sum = sum + DirectionOf(away);
        }
        return DirectionOf(sum);
    }

    Vec2 heading, push;
    bool isStriking = false;
};

const RegisteredPrefab survivalZombie("survival_zombie", FurnishWith<EnemyUnitHordeSurvival>);

}  // namespace
