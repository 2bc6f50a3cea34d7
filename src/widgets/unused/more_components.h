#pragma once

#include <string>

#include "engine/content/asset.h"
#include "engine/geometry.h"
#include "engine/objects/object.h"

class Label;
class Pattern;
class Visual;

// Small components for screens and effects. Each works alone, and does what its name says.

// Makes the particles on its object play at the game speed. Later changes of that speed have no effect.
class VFXTimeScale : public Component {
public:
    void Wake() override;
};

class WheelController : public Component {
public:
    Vec3 rotateDirection;  // only z has an effect, as everything is drawn flat
    float rotateSpeed = 0;
    bool isRotating = false;
    void Update() override;
};

// A background that drifts.
class RawImageMover : public Component {
public:
    Pattern* rawImage = nullptr;
    float xSpeed = 1, ySpeed = 1;  // tiles a second
    void Update() override;
};

class TabsController : public Component {
public:
    int tabCount = 0;
    void SetTabFront(Object& tab) { tab.SetSiblingIndex(tabCount); }
};

class ToggleTextColorChanger : public Component {
public:
    Color selectedColor, UnselectedColor;
    Label* toggleText = nullptr;
    void SelectedSetColor();
    void UnselectedSetColor();
};

// Copies the screen's size in every frame.
class WorldScreenScaler : public Component {
public:
    Object* WorldObject = nullptr;
    Object* CanvasObject = nullptr;
    int CachedWidth = 0, CachedHeight = 0;

    void Refresh();
    void Start() override { Refresh(); }
    void Update() override { Refresh(); }
};

class ParticleSystem2DSortingLayerSetter : public Component {
public:
    std::vector<Visual*> ParticleSystemsRenderers;
    // Adds `value` to the order of each renderer.
    void SetOrderLayer(int value);
};

class UI_IconSO : public Asset {
public:
    std::string icon;
    void Fields(FieldList& fields) override;
};

// Hides the container on its own object as soon as it starts.
class BlackCourtainAutoHide : public Component {
public:
    void Start() override;
};
