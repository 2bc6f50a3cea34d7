#include "battle/units/player_battle_manager.h"

#include <algorithm>

#include "battle/battle_events.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_vfx_manager.h"
#include "battle/units/unit_prefabs.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "framework/game_speed.h"
#include "records/characters/characters.h"
#include "records/characters/companions.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr float secondsPerVeteranPoint = 60;
constexpr int lastVeteranPointAt = 9999;

// Places around the soldier, in world units. The companions move with him. None of them hides another's face,
// or the soldier's gun.
constexpr Vec3 companionPlaces[] = {
    {-1.45f, -1.1f}, {-1.7f, 1.1f}, {1.0f, -1.15f}, {-3.0f, -0.85f}, {-3.15f, 1.25f}};

constexpr float caneLine = 0.8f;  // enemies left of this line are in range of the cane

}  // namespace

void BuildPlayerBattle() {
    Create("Battle", nullptr, [](Object& battle) {
        Object& soldier = Create("Soldier", &battle, FurnishSoldier);
        soldier.position = soldierPlace;
        PlayerVFXManager& effects = AddPlayerEffects(battle, soldier);

        auto& manager = battle.Add<PlayerBattleManager>();
        manager.player = soldier.Get<AllyController>();
        manager.playerVFXManager = effects;
        manager.defaultAttackPosition = AddPoint(battle, "Attack line", {attackLine});
        manager.defaultAimPosition = AddPoint(battle, "Halt line", {haltLine});
        manager.meleeAttackPosition = AddPoint(battle, "Cane line", {caneLine});
        for (const auto& slot : GetPlayerData()->companionPlayerConfiguration.slots) {
            manager.companionSlots.push_back(slot->GetModel());
        }
        for (const Vec3 place : companionPlaces) {
            manager.companionPositions.push_back(AddPoint(soldier, "Companion", place));
        }
    });
}

std::shared_ptr<StatisticInstance> PlayerBattleManager::GetStatistic(const StatisticSO* statistic) {
    const auto& statistics = GetPlayerData()->Statistics;
    const auto found =
        std::ranges::find_if(statistics, [&](const auto& record) { return record->GetModel() == statistic; });
    return found == statistics.end() ? nullptr : *found;
}

AllyController* PlayerBattleManager::GetSoldier() {
    const auto* manager = Singleton<PlayerBattleManager>::get();
    return manager ? manager->player.Get() : nullptr;
}

GlobalLevelProgression* PlayerBattleManager::GetPosition() {
    PlayerGameplayDataInstance* data = GetPlayerData();
    return data ? &data->globalLevelProgression : nullptr;
}

void PlayerBattleManager::Start() {
    if (auto* stopper = Singleton<TarselTimeStopper>::get()) {
        stopper->OnTimeResume.Add(*this, &PlayerBattleManager::RunOn);
        stopper->OnTimeStop.Add(*this, &PlayerBattleManager::StandStill);
    }
    player->WeaponBehaviourExecutor->OnPlayerAttacked.Add(*this, [this] { OnPlayerAttack.Raise(); });
    if (auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get()) {
        shop->OnUpgradedStatistic.Add(*this, [this](StatisticInstance*) { PlayerLevelUpEffects(); });
    }
    StartRoutine(BeginBattle());
}

Routine PlayerBattleManager::BeginBattle() {
    GlobalLevelProgression& position = *GetPosition();
    if (!position.currentLevelDifficulty) {
        position.currentLevelDifficulty = GetPlayerData()->GetModel()->defaultDifficulty;
    }
    SetCharacterAvatar();
    co_await Frames(3);
    OnPlayerDataLoaded.Raise();
}

void PlayerBattleManager::SetCharacterAvatar() {
    player->SetCharacterAvatar(GetPlayerData()->currentPlayerCharacter);
    veteranPointsAdder.Stop();
    veteranPointsAdder = StartRoutine(AddVeteranPoints());
}

Routine PlayerBattleManager::AddVeteranPoints() {
    while (true) {
        co_await Seconds(secondsPerVeteranPoint);
        PlayerInstance& character = *GetPlayerData()->currentPlayerCharacter;
        if (character.VeteranPoints > lastVeteranPointAt || !IsLandingUnlocked()) continue;
        ++character.VeteranPoints;
        OnVeteranPoint().Raise();
        playerVFXManager->TriggerPlayerVeteranPointVFX();
    }
}

void PlayerBattleManager::ResetPlayer() {
    player->ResetPlayerStats();
    player->isInvincible = false;
}

void PlayerBattleManager::MakeEnemiesInvincibles() {
    auto* spawner = Singleton<SpawnManager>::get();
    if (!spawner) return;
    for (const auto& enemy : spawner->CurrentSpawnedEnemies()) enemy->isInvincible = true;
}

void PlayerBattleManager::PlayerLevelUpEffects() { playerVFXManager->TriggerLevelUpVFX(); }

// --- Game motion ---

void PlayerBattleManager::RunOn() {
    if (player->isPlayerAlreadyDead || player->WeaponBehaviourExecutor->enemyTargetUnit) return;
    player->PlayerAnimationExecutor->Run(Force::No);
}

void PlayerBattleManager::StandStill() {
    if (!player->isPlayerAlreadyDead) player->PlayerAnimationExecutor->Idle(Force::Yes);
}
