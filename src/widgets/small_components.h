#pragma once

#include "engine/objects/object.h"

// Small things for screens and effects. Each does what its name says, without the others.

// Destroys its object after a while, sooner at double game speed.
class TTL : public Component {
public:
    float timeToLive = 3;  // seconds
    void Start() override;
};

class RotateZ : public Component {
public:
    float rotationSpeed = 0;  // times 8 degrees a second
    void Update() override;
};

// Three switches for developers' logs.
class DebugManager : public Component {
public:
    bool isAnalyticsDebugOn = false, isServerDebugOn = false, isGameModeDebugOn = false;
};
