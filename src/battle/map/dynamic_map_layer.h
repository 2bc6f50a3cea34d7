#pragma once

#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "records/battle/environments.h"

class Sprite;

// One picture's width of a layer, with what stands on it.
class DynamicMapLayerSection : public Component {
public:
    LayerSO* DynamicMapLayerSO = nullptr;
    float layerYOffset = 0;
    Color light;
    const std::vector<std::string>* lit = nullptr;

    // Puts other things on it.
    void ResetProps();

private:
    std::vector<Ref<Object>> propsSpawned;
};

// A row of sections that passes by. What has left on the left side comes again behind the last.
class DynamicMapLayer : public Component {
public:
    LayerSO* DynamicMapLayerSO = nullptr;
    std::vector<Ref<DynamicMapLayerSection>> LayerSpritesList;
    float currentLayerLength = 0;
    float layerParentYOffset = 0;
    int order = 0;                                  // among the visuals of the world
    Color light;                                    // that lies on all of it,
    const std::vector<std::string>* lit = nullptr;  // but for the lights of these pictures

    void AddMapSprite(const std::string& mapSprite);
    void ResetMap();
    float GetLayerLength() const { return currentLayerLength; }

    void Scroll(float distance);

private:
    void Recycle();  // at most one section a call
};
