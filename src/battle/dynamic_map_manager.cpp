#include "battle/dynamic_map_manager.h"

#include "battle/global_level_manager.h"
#include "battle/player_battle_manager.h"
#include "records/campaign.h"

void DynamicMapManager::Start() { isDungeon = !Singleton<GlobalLevelManager>::get(); }

void DynamicMapManager::Refresh() {
    const GlobalLevelProgression* position = PlayerBattleManager::GetPosition();
    if (isDungeon || !position) return;
    currentRound = position->currentRound;
    currentStage = position->currentStage;
    currentEnvironmentSO = position->GetRound().Environment;
    if (currentEnvironmentSO) SetupMapLayers(*currentEnvironmentSO);
}

void DynamicMapManager::SetCurrentMap(EnvironmentSO& environment) {
    currentEnvironmentSO = &environment;
    SetupMapLayers(environment);
    MapSetupDone.Raise();
}

void DynamicMapManager::SetupMapLayers(const EnvironmentSO& environment) {
    for (const Ref<DynamicMapLayer>& layer : tarselRudoreLayers) {
        layer->ResetMap();
        LayerSO& settings = *layer->DynamicMapLayerSO;
        const std::vector<std::string>& sprites = environment.GetSprites(settings.kind);
        if (sprites.empty()) continue;
        environment.CopyProps(settings);
        for (const std::string& sprite : sprites) layer->AddMapSprite(sprite);
    }
}
