#include "battle/map/dynamic_map_manager.h"

#include "battle/campaign/global_level_manager.h"
#include "battle/units/player_battle_manager.h"
#include "records/battle/campaign.h"

namespace {

// The hours pass while the soldier fights his way through a round: dusk, night, morning, and an alarm.
constexpr Color hours[] = {
    Color::Hex(0xFFFFFF), Color::Hex(0xFFF0EC), Color::Hex(0xFFDCD8), Color::Hex(0xDCD2FF),
    Color::Hex(0xB4BEFA), Color::Hex(0x9CAAF0), Color::Hex(0xAFC3F5), Color::Hex(0xD7E1FF),
    Color::Hex(0xFFD7E1), Color::Hex(0xFFAFAA),
};

}  // namespace

void DynamicMapManager::Start() { isDungeon = !Singleton<GlobalLevelManager>::get(); }

void DynamicMapManager::Refresh() {
    const GlobalLevelProgression* position = PlayerBattleManager::GetPosition();
    if (isDungeon || !position) return;
    currentRound = position->currentRound;
    currentStage = position->currentStage;
    currentEnvironmentSO = position->GetRound().Environment;
    light = hours[(currentStage - 1) % std::size(hours)];
    if (currentEnvironmentSO) SetupMapLayers(*currentEnvironmentSO);
}

void DynamicMapManager::SetCurrentMap(EnvironmentSO& environment) {
    currentEnvironmentSO = &environment;
    light = {};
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
        layer->light = light;
        for (const std::string& sprite : sprites) layer->AddMapSprite(sprite);
    }
}
