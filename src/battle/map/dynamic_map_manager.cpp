#include "battle/map/dynamic_map_manager.h"

#include <limits>

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/weather.h"
#include "engine/content/named_asset.h"
#include "records/battle/campaign.h"
#include "records/battle/enemies.h"
#include "records/player/player.h"

namespace {

constexpr float kerbHeight = -1.25f;  // so low that only the kerb's edge is visible

struct LayerPlace {
    NamedAsset<LayerSO> settings;
    int order;
    float height = streetHeight;
};
using Layer = NamedAsset<LayerSO>;
// The ground must come first: `ScrollWithGround` uses layer 0.
const LayerPlace layers[] = {
    {Layer("ground"), draw_order::ground}, {Layer("near"), draw_order::sky + 30},
    {Layer("mid"), draw_order::sky + 20},  {Layer("far"), draw_order::sky + 10},
    {Layer("sky"), draw_order::sky},       {Layer("front"), draw_order::front, kerbHeight},
};

}  // namespace

DynamicMapManager& AddMapLayers(Object& map) {
    auto& manager = map.Add<DynamicMapManager>();
    for (const LayerPlace& place : layers) {
        Create(place.settings->ID, &map, [&](Object& object) {
            object.position.y = place.height;
            auto& layer = object.Add<DynamicMapLayer>();
            layer.DynamicMapLayerSO = place.settings;
            layer.order = place.order;
            manager.tarselRudoreLayers.push_back(layer);
        });
    }
    Create("Weather", &map, [](Object& weather) { weather.Add<Weather>(); });
    return manager;
}

void DynamicMapManager::Refresh() {
    if (isDungeon) return;
    const GlobalLevelProgression& position = GetPlayerData()->globalLevelProgression;
    currentRound = position.currentRound;
    currentStage = position.currentStage;
    currentEnvironmentSO = position.GetRound().Environment;
    if (!currentEnvironmentSO) return;
    const std::vector<Color>& hours = currentEnvironmentSO->hours;
    light = hours.empty() ? Color{} : hours[(currentStage - 1) % hours.size()];
    SetupMapLayers(*currentEnvironmentSO);
}

void DynamicMapManager::SetCurrentMap(EnvironmentSO& environment) {
    currentEnvironmentSO = &environment;
    light = environment.hours.empty() ? Color{} : environment.hours.front();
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
        layer->lit = &environment.lit;
        for (const std::string& sprite : sprites) layer->AddMapSprite(sprite);
    }
}

void DynamicMapManager::SetParentMostNearLayerToObject(Object& object, int layerIndex) {
    const Vec2 place = object.GetWorldPosition().Flat();
    Object* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::infinity();
    for (const Ref<DynamicMapLayerSection>& section : tarselRudoreLayers[layerIndex]->LayerSpritesList) {
        const float distance = (section->GetObject().GetWorldPosition().Flat() - place).Length();
        if (distance >= nearestDistance) continue;
        nearest = &section->GetObject();
        nearestDistance = distance;
    }
    if (nearest) object.SetParent(nearest);
}

void ScrollWithGround(Object& object) {
    if (auto* map = Singleton<DynamicMapManager>::get()) map->SetParentMostNearLayerToObject(object, 0);
}
