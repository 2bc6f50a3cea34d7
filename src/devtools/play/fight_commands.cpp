#include "devtools/play/fight_commands.h"

#include <cstdio>

#include "battle/campaign/global_level_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "framework/game_speed.h"
#include "player/resources_manager.h"

std::string GiveResource(const std::string& name, std::optional<double> amount) {
    auto* wallet = Singleton<ResourcesManager>::get();
    auto* kind = FindAsset<ResourceConfigurationSO>(name);
    if (!wallet || !kind || !amount) return "cannot be given now";
    if (kind->resourceType == ResourceDataType::isInteger) {
        wallet->AddResource(kind, static_cast<int>(*amount));
    } else {
        wallet->AddResource(kind, IdleNumber(static_cast<float>(*amount)));
    }
    return {};
}

std::string GoToStage(const std::string& place) {
    int round = 0, stage = 0;
    if (std::sscanf(place.c_str(), "%d-%d", &round, &stage) != 2 || round < 1 ||
        round > roundsPerDifficulty || stage < 1 || stage > stagesPerRound) {
        return "no place: " + place;
    }
    auto* spawner = Singleton<SpawnManager>::get();
    auto* map = Singleton<DynamicMapAction>::get();
    GlobalLevelProgression* position = PlayerBattleManager::GetPosition();
    if (!spawner || !map || !position) return "there is no fight";
    if (position->IsAtBoss()) return "a boss stands in the way";
    // Right after the start the first wave is still on its way.
    if (auto* campaign = Singleton<GlobalLevelManager>::get(); campaign && IsGameRunning()) {
        campaign->StopAllRoutines();
    }
    spawner->CleanTracks();
    position->currentRound = round;
    position->currentStage = stage;
    position->currentWave = 1;
    position->canAdvanceWave = true;
    map->RefreshMap();
    return {};
}

std::string SetMotion(const std::string& state) {
    auto* stopper = Singleton<TarselTimeStopper>::get();
    if (!stopper) return "there is no fight";
    if (state == "off") {
        stopper->StopGameMotion();
    } else if (state == "on") {
        stopper->ResumeGameMotion();
    } else {
        return "say on or off";
    }
    return {};
}

std::string SetGameSpeed(const std::string& speed) {
    auto* manager = Singleton<TarselTimeScaleManager>::get();
    if (!manager) return "there is no fight";
    if (speed != "1" && speed != "2") return "say 1 or 2";
    manager->SetTarselTimeScale(speed == "2" ? 2 : 1);
    return {};
}

std::string LetSoldierFall() {
    AllyController* soldier = PlayerBattleManager::GetSoldier();
    if (!soldier) return "there is no fight";
    soldier->TakeDamage(soldier->healthInstance.CurrentValue, false);
    return soldier->isPlayerAlreadyDead ? "" : "he stands";
}
