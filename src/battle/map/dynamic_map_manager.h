#pragma once

#include <vector>

#include "battle/map/dynamic_map_layer.h"
#include "engine/objects/event.h"

// Builds the battlefield of a round from its environment.
class DynamicMapManager : public Component {
public:
    std::vector<Ref<DynamicMapLayer>> tarselRudoreLayers;  // all layers of the scene
    EnvironmentSO* currentEnvironmentSO = nullptr;
    int currentRound = 0, currentStage = 0;
    bool isDungeon = true;  // a side mode shows its own map, not the campaign's

    Event<> MapSetupDone;

    // Shows the map of the player's current stage. Does nothing in a dungeon.
    void Refresh();
    // Shows a side mode's own map.
    void SetCurrentMap(EnvironmentSO& environment);
    const std::vector<Ref<DynamicMapLayer>>& GetLayerTransformList() const { return tarselRudoreLayers; }
    // Makes the object scroll with this layer; 0 is the ground.
    void SetParentMostNearLayerToObject(Object& object, int layerIndex);

private:
    void SetupMapLayers(const EnvironmentSO& environment);

    Color light;
};

// Adds the layers of the street, and its weather. The layers are empty until a map is chosen.
DynamicMapManager& AddMapLayers(Object& map);
// Makes the object scroll with the ground. In a fight without a map, it stays where it is.
void ScrollWithGround(Object& object);
