#pragma once

#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "records/battle/environments.h"

class Sprite;

// A section of a layer, as wide as one picture, with its props.
class DynamicMapLayerSection : public Component {
public:
    LayerSO* DynamicMapLayerSO = nullptr;
    float layerYOffset = 0;
    Color light;
    const std::vector<std::string>* lit = nullptr;

    // Replaces the props with new random ones.
    void ResetProps();

private:
    std::vector<Ref<Object>> propsSpawned;
};

// A row of sections that scrolls by. A section that has left the screen on the left is appended on the right.
class DynamicMapLayer : public Component {
public:
    LayerSO* DynamicMapLayerSO = nullptr;
    std::vector<Ref<DynamicMapLayerSection>> LayerSpritesList;
    float currentLayerLength = 0;
    float layerParentYOffset = 0;
    int order = 0;                                  // see draw_order.h
    Color light;                                    // tints the layer, except for its lights
    const std::vector<std::string>* lit = nullptr;  // pictures whose lights keep their own colour

    void AddMapSprite(const std::string& mapSprite);
    void ResetMap();
    float GetLayerLength() const { return currentLayerLength; }

    void Scroll(float distance);

private:
    void Recycle();  // moves at most one section per call
};
