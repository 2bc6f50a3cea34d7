#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// A common pulse for badges: a new badge joins the others in the middle of their pulse.
class AnimationSyncManager : public Component {
public:
    float animationMaxTime = 1;  // seconds of one pulse
    float globalAnimationProgress = 0;
    Event<> OnSyncTimeChanged;

    float GetGlobalAnimationProgress() const { return globalAnimationProgress; }
    void Wake() override { StartRoutine(SyncTime()); }

private:
    Routine SyncTime();
};

// Makes the badge on its object grow and shrink with the common pulse.
class NotificationAnimationSync : public Component {
public:
    void Update() override;
};
