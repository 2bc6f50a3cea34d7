#pragma once

#include <vector>

#include "battle/map/dynamic_map_layer.h"
#include "engine/objects/event.h"

// Builds the battlefield of a round out of its environment.
class DynamicMapManager : public Component {
public:
    std::vector<Ref<DynamicMapLayer>> tarselRudoreLayers;  // all layers of the scene
    EnvironmentSO* currentEnvironmentSO = nullptr;
    int currentRound = 0, currentStage = 0;
    bool isDungeon = true;  // no campaign leads: a side mode shows a map of its own

    Event<> MapSetupDone;

    // The map of the place where the player stands; nothing in a dungeon.
    void Refresh();
    // A side mode's own map.
    void SetCurrentMap(EnvironmentSO& environment);
    const std::vector<Ref<DynamicMapLayer>>& GetLayerTransformList() const { return tarselRudoreLayers; }
    // What is put there scrolls with the layer; 0 is the ground.
    void SetParentMostNearLayerToObject(Object& object, int layerIndex);

private:
    void SetupMapLayers(const EnvironmentSO& environment);

    Color light;
};

// The layers of the street and its weather, still without a place to show.
DynamicMapManager& AddMapLayers(Object& map);
// Lets the object pass by with the ground; it stays where it is in a fight without a map.
void ScrollWithGround(Object& object);
