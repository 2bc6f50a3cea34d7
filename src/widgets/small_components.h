#pragma once

#include "engine/objects/object.h"

// Small components for screens and effects. Each works alone, and does what its name says.

// Destroys its object after a while, sooner at double game speed.
class TTL : public Component {
public:
    float timeToLive = 3;  // seconds
    void Start() override;
};

class RotateZ : public Component {
public:
    float rotationSpeed = 0;  // in units of 8 degrees a second
    void Update() override;
};

// Three switches on the developers' page "Debug Logs". No log depends on them.
class DebugManager : public Component {
public:
    bool isAnalyticsDebugOn = false, isServerDebugOn = false, isGameModeDebugOn = false;
};
