#include <box2d/box2d.h>

#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_entity_controller.h"
#include "battle/units/companion_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/auto_attack_implementation.h"
#include "battle/weapons/ranged_bullet_shell_drop.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "bench.h"
#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "stats/owned_effects_manager.h"
#include "widgets/audio_manager.h"

// The fight as play scripts run it: all its rules, and nothing drawn.

namespace {

constexpr float frameSeconds = 1 / 30.0f;
constexpr int frames = 900;         // half a minute of the game
constexpr int framesToFight = 300;  // until the enemies stand before the soldier

void Play(int count) {
    for (int i = 0; i < count; ++i) StepFrame(frameSeconds);
}

void OpenStreet() {
    LoadContent("content");
    SeedRandom(1);
    Create("Managers", nullptr, [](Object& managers) {
        managers.Add<OwnedEffectsManager>();
        AddFightManagers(managers);
        BuildAudioManager(managers);
    });
    LoadScene("BattlefieldGameplay");
    Play(1);
    // Neither the soldier nor his enemies can win here: the street stays as full as it is.
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    position.currentLevelDifficulty = FindAsset<GlobalLevelDifficultySO>("beyond");
    position.currentStage = 8;  // whose boss is a swarm
    Play(framesToFight);
}

// No fight is fuller: a whole swarm, and the gun that throws out the most bullets and shells.
void BringSwarm() {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.WeaponBehaviourExecutor->ChangeWeapon(Prefab("minigun"), *soldier.WeaponSpawnPoint);
    Singleton<SpawnManager>::get()->CallSpawnBoss();
    Play(framesToFight);
}

// What a world of physics would hold: the soldier, friends, enemies, bullets and the shells that fall.
std::size_t CountBodies() {
    return FindAll<BattleEntityController>().size() + FindAll<CompanionController>().size() +
           FindAll<AutoAttackImplementation>().size() + FindAll<RangedBulletShellDrop>().size();
}

int MeasureBodies() {
    std::size_t sum = 0;
    for (int i = 0; i < frames; ++i) {
        Play(1);
        sum += CountBodies();
    }
    return static_cast<int>((sum + frames / 2) / frames);
}

// Against bodies that only glide along: nobody aims, shoots or is hurt there. All stay in motion, because
// Box2D skips what lies still.
void CompareWithPhysics(const std::string& fight) {
    const int bodies = MeasureBodies();
    b2World world({0, 0});
    for (int i = 0; i < bodies; ++i) {
        b2BodyDef place;
        place.type = b2_dynamicBody;
        place.position = {static_cast<float>(i % 8), static_cast<float>(i / 8)};
        place.linearVelocity = {1 + 0.01f * static_cast<float>(i), 0};
        b2CircleShape shape;
        shape.m_radius = 0.4f;
        world.CreateBody(&place)->CreateFixture(&shape, 1);
    }
    Compare({.name = "30 seconds of " + fight + ", against " + std::to_string(bodies) + " gliding bodies",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .wantedSeconds = frames * frameSeconds / 500,
             .ours = [] { Play(frames); },
             .baseline =
                 [&] {
                     for (int i = 0; i < frames; ++i) world.Step(frameSeconds, 8, 3);
                 }});
}

const Benchmark battle([] {
    OpenStreet();
    CompareWithPhysics("an ordinary wave");
    BringSwarm();
    CompareWithPhysics("the fullest fight");
    UnloadEverything();
});

}  // namespace
