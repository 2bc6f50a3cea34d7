#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "bench.h"
#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "onboarding/lessons/funel_manager.h"
#include "stats/owned_effects_manager.h"
#include "widgets/audio_manager.h"

// The fight as play scripts run it: with all its rules, but without drawing.

namespace {

constexpr float frameSeconds = 1 / 30.0f;
constexpr int frames = 900;         // half a minute of the game
constexpr int framesToFight = 300;  // until the enemies have reached the soldier
constexpr double timesFasterThanTheClock = 500;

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
    SkipAllLessons();  // otherwise, the gate stays closed and no zombies come
    LoadScene("BattlefieldGameplay");
    Play(1);
    // Neither the soldier nor his enemies can win here, so the street stays as full as it is.
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    GlobalLevelProgression& position = *PlayerBattleManager::GetPosition();
    position.currentLevelDifficulty = FindAsset<GlobalLevelDifficultySO>("beyond");
    position.currentStage = 8;  // this stage's boss is a swarm
    Play(framesToFight);
}

// Brings a whole swarm, and the gun that fires the most bullets and shells.
void BringSwarm() {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.WeaponBehaviourExecutor->ChangeWeapon(Prefab("minigun"), *soldier.WeaponSpawnPoint);
    Singleton<SpawnManager>::get()->CallSpawnBoss();
    Play(framesToFight);
}

void MeasureFight(const std::string& fight) {
    const auto& enemies = Singleton<SpawnManager>::get()->currentSpawnedEnemies;
    Report(fight + " has", static_cast<double>(enemies.size()), "enemies", Limit::AtLeast, 1);
    Measure("30 seconds of " + fight, frames * frameSeconds / timesFasterThanTheClock, [] { Play(frames); });
}

const Benchmark battle([] {
    OpenStreet();
    MeasureFight("an ordinary wave");
    BringSwarm();
    MeasureFight("the fullest fight");
    UnloadEverything();
});

}  // namespace
