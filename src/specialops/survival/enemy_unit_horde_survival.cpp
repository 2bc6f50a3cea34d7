// A zombie of a survival run: it hunts the soldier, around walls and beside its own kind.

#include <algorithm>
#include <cmath>

#include "battle/weapons/auto_attack_implementation.h"
#include "engine/clock.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/special_ops_settings.h"
#include "specialops/survival/horde_survival_manager.h"
#include "visuals/enemy_animation_executor.h"
#include "widgets/sounds.h"

namespace {

constexpr float avoidanceRadius = 1.5f, wallCollisionRadius = 0.5f;
constexpr float avoidanceWeight = 0.9f;  // below 1: no crowd pushes one away from his prey
constexpr float turnRate = 8;            // of a new direction, each second
constexpr int framesBetweenLooks = 6;    // at its neighbours
constexpr float elbowRoom = 1.1f;        // those who are closer shove each other apart
constexpr float shoveSpeed = 4;
constexpr float leastTurn = 0.3f;
constexpr float spitHeight = 2;

const Sound biteSound("zombie_bite"), spitSound("zombie_spit");

class EnemyUnitHordeSurvival : public HordeEnemyUnit {
public:
    void Update() override {
        if (!IsAwake()) return enemyAnimationExecutor->Idle(Force::No);
        // Nobody can run from him for ever: the level comes to its end.
        if (IsCrowned()) speedEnemy += GetSpecialOps().finalBossHaste * Now().frameSeconds;
        const Vec2 place = GetObject().position.Flat(), way = FindSoldier() - place;
        const float distance = way.Length();
        if (std::abs(way.x) > leastTurn) SetDirection(way.x);
        if (distance <= GetReach() && !strike.IsRunning()) strike = StartRoutine(AutoAttack());
        if (--framesToLook <= 0) LookAtNeighbours(place);
        if (distance > enemyModelSO->stopDistanceToPlayer) {
            Move(place, way * (1 / distance));
        } else if (!isStriking) {
            enemyAnimationExecutor->Idle(Force::No);
        }
        GiveWay();
    }

    // The blow lands half a period after it begins, on a soldier who is still there.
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

    void Move(Vec2 place, Vec2 toSoldier) {
        if (!isStriking || !strike.IsRunning()) enemyAnimationExecutor->Run(Force::No);
        const float seconds = Now().frameSeconds;
        push = push + (wantedPush - push) * std::min(turnRate * seconds, 1.0f);
        const SurvivalGround& ground = GetSurvival().GetGround();
        heading = ground.Slide(place, DirectionOf(toSoldier + push * avoidanceWeight), wallCollisionRadius,
                               heading);
        GetObject().position = OnGround(ground.KeepInside(place + heading * (speedEnemy * seconds)));
    }

    void GiveWay() {
        if (shove == Vec2{} || enemyModelSO->IsBoss) return;
        const SurvivalGround& ground = GetSurvival().GetGround();
        const Vec2 place = GetObject().position.Flat();
        const Vec2 way = ground.Slide(place, DirectionOf(shove), wallCollisionRadius, heading);
        const float step = std::min(shove.Length(), 1.0f) * shoveSpeed * Now().frameSeconds;
        GetObject().position = OnGround(ground.KeepInside(place + way * step));
    }

    void LookAtNeighbours(Vec2 place) {
        framesToLook = framesBetweenLooks;
        Vec2 sum;
        shove = {};
        for (const auto& other : GetRun().GetEnemies().HordeDefenseEnemiesList) {
            const Vec2 away = place - other->GetObject().position.Flat();
            if (away.x * away.x + away.y * away.y >= avoidanceRadius * avoidanceRadius) continue;
            sum = sum + DirectionOf(away);
            shove = shove + DirectionOf(away) * std::max(1 - away.Length() / elbowRoom, 0.0f);
        }
        wantedPush = DirectionOf(sum);
    }

    Vec2 heading, push, wantedPush, shove;
    int framesToLook = 0;
    bool isStriking = false;
};

const RegisteredPrefab survivalZombie("survival_zombie", FurnishWith<EnemyUnitHordeSurvival>);

}  // namespace
