#pragma once

#include <string>

#include "engine/content/asset.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/interface/touch.h"

// Small things that many screens and effects reuse. Each does what its name says, without the others.

// Destroys its object after a while, sooner at double game speed.
class TTL : public Component {
public:
    float timeToLive = 3;  // seconds
    void Start() override;
};

// Lets the particles on its object keep up with the game speed of the moment they are made.
class VFXTimeScale : public Component {
public:
    void Wake() override;
};

class RotateZ : public Component {
public:
    float rotationSpeed = 0;  // times 8 degrees a second
    void Update() override;
};

class WheelController : public Component {
public:
    Vec3 rotateDirection;  // in the drawn plane only z turns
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
    void SelectedSetColor() { toggleText->color = selectedColor; }
    void UnselectedSetColor() { toggleText->color = UnselectedColor; }
};

// Knows the screen's size, and notices when it changes.
class WorldScreenScaler : public Component {
public:
    Object* WorldObject = nullptr;
    Object* CanvasObject = nullptr;
    int CachedWidth = 0, CachedHeight = 0;

    void Refresh();
    void Start() override { Refresh(); }
    void Update() override;
};

class ParticleSystem2DSortingLayerSetter : public Component {
public:
    std::vector<Visual*> ParticleSystemsRenderers;
    // Adds to what they have.
    void SetOrderLayer(int value);
};

class UI_IconSO : public Asset {
public:
    std::string icon;
    void Fields(FieldList& fields) override;
};

// Three switches for developers' logs.
class DebugManager : public Component {
public:
    bool isAnalyticsDebugOn = false, isServerDebugOn = false, isGameModeDebugOn = false;
};

// Fits what is seen of the battle to the shape of the screen.
class AspectRatioCameraController : public Component {
public:
    Camera* mainCamera = nullptr;
    float screenX = 0, screenY = 0;
    float minAspectRatio = 1.33f, maxAspectRatio = 2.22f;
    float minY = 0, maxY = 0;
    float minOrtographicSize = 5, maxOrtographicSize = 6;  // half of the height that is seen
    float AspectRatio = 0, newOrtographicSize = 0, newYPosition = 0;

    void Wake() override;
    // Between the least and the greatest ratio, and no further beyond them.
    void SetAspectRatioGameplay();
    static float Remap(float value, float fromMin, float fromMax, float toMin, float toMax);
};

// A model that the player turns with a finger. It grows while it is held, and turns back by itself. Turning
// about the upright axis shows as a change of its width.
class Item3DViewer : public Touchable {
public:
    float viewerSensitivity = 0.5f;          // degrees for each unit the finger moves
    float returnSensitivity = 0.94f;         // of the turn that is left after a frame
    Vec3 eulerRotation, startEulerRotation;  // degrees
    Vec3 startMousePosition, deltaMousePosition;
    float _scaleModifier = 1.3f, _scaleSensitivity = 0.2f;
    bool isActivated = true, mouseDown = false;

    void ActivateBehaviour() { isActivated = true; }
    void DeactivateBehaviour() { isActivated = false; }

    void FingerDown(Vec2 point) override;
    void FingerDragged(Vec2 point) override;
    void FingerUp(Vec2) override { mouseDown = false; }
    void Update() override;

private:
    float grown = 1;
};
