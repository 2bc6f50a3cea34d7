#include "battle/map/dynamic_map_layer.h"

#include <algorithm>

#include "battle/draw_order.h"
#include "engine/drawing/sprite.h"
#include "engine/random.h"

namespace {

constexpr float seam = 0.03f;            // world units by which neighbours overlap, so that no gap shows
constexpr float lightsInFront = 0.001f;  // lights are this much lower, to be drawn in front

// Lights in a picture keep their own colour at every hour of the day.
void AddLights(Object& object, const std::string& picture, const std::vector<std::string>* lit) {
    if (!lit || std::ranges::find(*lit, picture) == lit->end()) return;
    const Sprite& below = *object.Get<Sprite>();
    Create("Lights", &object, [&](Object& lights) {
        lights.position.y = -lightsInFront;
        lights.Add<Sprite>(picture + "_lights", below.size).order = below.order;
    });
}

}  // namespace

void DynamicMapLayerSection::ResetProps() {
    for (const Ref<Object>& prop : propsSpawned) {
        if (prop) Destroy(*prop);
    }
    propsSpawned.clear();
    for (const PropGroup& group : DynamicMapLayerSO->props) {
        if (group.PropsList.empty()) continue;
        const std::string& picture = group.PropsList[RandomInt(0, static_cast<int>(group.PropsList.size()))];
        const float x = RandomFloat(-group.RandomOffset, group.RandomOffset);
        const float y = RandomFloat(group.MinYpropSpawn, group.MaxYpropSpawn) + layerYOffset;
        propsSpawned.push_back(Create("Prop", &GetObject(), [&](Object& prop) {
            prop.position = {x, y, 0};
            Sprite& sprite = prop.Add<Sprite>(picture);
            sprite.color = light;
            if (y > 0) sprite.order = draw_order::roadside;
            AddLights(prop, picture, lit);
        }));
    }
}

void DynamicMapLayer::AddMapSprite(const std::string& mapSprite) {
    Object& object = Create("Section", &GetObject(), [&](Object& section) {
        section.Add<Sprite>(mapSprite).order = order;
        section.Add<DynamicMapLayerSection>();
    });
    auto& section = *object.Get<DynamicMapLayerSection>();
    section.DynamicMapLayerSO = DynamicMapLayerSO;
    section.layerYOffset = layerParentYOffset;
    section.light = light;
    section.lit = lit;
    section.ResetProps();
    LayerSpritesList.push_back(section);
    Sprite& sprite = *object.Get<Sprite>();
    sprite.color = light;
    const Vec2 size = sprite.GetSize();
    object.position.x = currentLayerLength - size.x / 2;  // the first one starts far left of every screen
    currentLayerLength += size.x;
    sprite.size = {size.x + seam, size.y};
    AddLights(object, mapSprite, lit);
}

void DynamicMapLayer::ResetMap() {
    for (const Ref<DynamicMapLayerSection>& section : LayerSpritesList) {
        if (section) Destroy(section->GetObject());
    }
    LayerSpritesList.clear();
    currentLayerLength = 0;
}

void DynamicMapLayer::Scroll(float distance) {
    const float step = distance * GetScrollFactor(DynamicMapLayerSO->kind);
    for (const Ref<DynamicMapLayerSection>& section : LayerSpritesList)
        section->GetObject().position.x -= step;
    Recycle();
}

void DynamicMapLayer::Recycle() {
    if (LayerSpritesList.empty()) return;
    const float sectionLength = currentLayerLength / static_cast<float>(LayerSpritesList.size());
    DynamicMapLayerSection* gone = nullptr;
    float end = -sectionLength;
    for (const Ref<DynamicMapLayerSection>& section : LayerSpritesList) {
        const float x = section->GetObject().GetWorldPosition().x;
        end = std::max(end, x);
        if (x <= -1.5f * sectionLength) gone = section.Get();
    }
    if (!gone) return;
    Vec3 place = gone->GetObject().GetWorldPosition();
    place.x = end + sectionLength;
    gone->GetObject().SetWorldPosition(place);
    gone->ResetProps();
}
