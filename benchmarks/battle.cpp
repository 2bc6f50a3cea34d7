#include <box2d/box2d.h>

#include "battle/door.h"
#include "bench.h"
#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "stats/door.h"

// The fight as play scripts run it: all its rules, and nothing drawn.

namespace {

constexpr float frameSeconds = 1 / 30.0f;
constexpr int frames = 900;         // half a minute of the game
constexpr int framesToFight = 300;  // until the first wave has come up

int CountBodies() {
    const SpawnManager& spawner = *Singleton<SpawnManager>::get();
    std::size_t count = 1 + spawner.currentSpawnedEnemies.size();  // with the soldier
    for (const Ref<Object>& shots : {spawner.allyBulletsTransform, spawner.enemyBulletsTransform}) {
        if (shots) count += shots->GetChildren().size();
    }
    return static_cast<int>(count);
}

// A wave that the soldier cannot beat, nor it him: the street stays full.
void BeginEndlessFight() {
    StepFrame(frameSeconds);
    GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    position.currentRound = position.currentStage = 9;
    for (int i = 0; i < framesToFight; ++i) StepFrame(frameSeconds);
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.isInvincible = true;
    soldier.WeaponBehaviourExecutor->ChangeWeapon(Prefab("minigun"), *soldier.WeaponSpawnPoint);
}

const Benchmark battle([] {
    LoadContent("content");
    SeedRandom(1);
    Create("Managers", nullptr, [](Object& managers) {
        managers.Add<OwnedEffectsManager>();
        AddFightManagers(managers);
    });
    LoadScene("BattlefieldGameplay");
    BeginEndlessFight();

    int bodies = 0;
    for (int i = 0; i < frames; ++i) {
        StepFrame(frameSeconds);
        bodies += CountBodies();
    }
    bodies = (bodies + frames / 2) / frames;
    b2World world({0, 0});
    for (int i = 0; i < bodies; ++i) {
        b2BodyDef place;
        place.type = b2_dynamicBody;
        place.position = {static_cast<float>(i % 8), static_cast<float>(i / 8)};
        place.linearVelocity = {i % 2 ? 1.0f : -1.0f, 0};
        b2CircleShape shape;
        shape.m_radius = 0.4f;
        world.CreateBody(&place)->CreateFixture(&shape, 1);
    }
    Compare({.name = "30 seconds of battle, against bare physics of as many bodies",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .wantedSeconds = frames * frameSeconds / 500,
             .ours =
                 [] {
                     for (int i = 0; i < frames; ++i) StepFrame(frameSeconds);
                 },
             .baseline =
                 [&] {
                     for (int i = 0; i < frames; ++i) world.Step(frameSeconds, 8, 3);
                 }});
    UnloadEverything();
});

}  // namespace
