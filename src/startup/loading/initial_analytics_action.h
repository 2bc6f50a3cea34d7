#pragma once

#include "engine/objects/object.h"

// Starts the analytics, and then the checks that lead into the game.
class InitialAnalyticsAction : public Component {
public:
    void InitializeAnalytics();
};
