#pragma once

#include "engine/objects/object.h"

// Starts the count of what players do, and with it the way into the game.
class InitialAnalyticsAction : public Component {
public:
    void InitializeAnalytics();
};
